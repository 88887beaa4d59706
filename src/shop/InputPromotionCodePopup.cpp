/*
 * Takes a coupon's code, turns it into capitals as it is typed, and sends it without waiting for
 * the answer before it closes. A code that couldn't be sent, or whose request ended in
 * ExpiredTime, is kept and offered at the next opening, unless the player changes in between.
 */
#include "shop/InputPromotionCodePopup.h"

#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Button.h"
#include "engine/view/TextField.h"
#include "protocol/ServiceMessages.h"
#include "ui/UIManager.h"

static constexpr size_t kShortestCode = 6;

void InputPromotionCodePopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnYes", &InputPromotionCodePopup::OnYes);
    info.Handler("OnNo", &InputPromotionCodePopup::OnNo);
}

void InputPromotionCodePopup::OnInit()
{
    _nameInputLabel = FindPart<TextField>("input/Label");
    _nameInputLabel->Changed.Add(this, &InputPromotionCodePopup::OnChanged);
    _YesButton = FindPart<Button>("yes");
    MyUserData::Instance()->onChangePlayer.Add(this, [this] { _unanswered.clear(); });
}

void InputPromotionCodePopup::OnOpen(const PromotionInputPopupData&)
{
    // Taken out as it is shown, so a code comes back once, unless its next sending ends the same
    // way.
    _nameInputLabel->SetValue(std::exchange(_unanswered, ""));
    _nameInputLabel->Focus();
    OnChanged();
}

void InputPromotionCodePopup::OnChanged()
{
    const std::string code = _nameInputLabel->Value();
    // Set only if it differs: should this raise Changed again, the second round finds capitals and
    // ends.
    if (const std::string capitals = ToUpper(code); capitals != code)
        _nameInputLabel->SetValue(capitals);
    // Counts characters, not bytes: "ÄBCDE" has six bytes in UTF-8 but five characters, and isn't
    // enough.
    _YesButton->SetEnabled(ToCodePoints(_nameInputLabel->ValueWhenLeft()).size() >= kShortestCode);
}

void InputPromotionCodePopup::OnYes()
{
    const std::string code(Trim(_nameInputLabel->Value())); // pasted ones bring blanks
    const auto keep = [this, code](ResultCode result) {
        if (result == ResultCode::ExpiredTime)
            _unanswered = code;
    };
    if (!TapRequests::Send(Request::CouponReward { .CouponCode = code }, { .OnFailed = { this, keep } }))
        keep(ResultCode::ExpiredTime);
    LogWriter::WriteDebugAll("SendCouponReward"); // the code is worth something: logs are uploaded
    OnNo();
}

void InputPromotionCodePopup::OnNo()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
