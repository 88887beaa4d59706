#include "shop/InputPromotionCodePopup.h"

#include "client/GameClient.h"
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
}

void InputPromotionCodePopup::OnOpen(const PromotionInputPopupData&)
{
    _nameInputLabel->SetValue("");
    _nameInputLabel->Focus();
    OnChanged();
}

void InputPromotionCodePopup::OnChanged()
{
    const std::string code = _nameInputLabel->Value();
    if (const std::string capitals = ToUpper(code); capitals != code)
        _nameInputLabel->SetValue(capitals);
    _YesButton->SetEnabled(ToCodePoints(code).size() >= kShortestCode);
}

void InputPromotionCodePopup::OnYes()
{
    GameClient::Instance()->SendPacket(Request::CouponReward { .CouponCode = _nameInputLabel->Value() });
    LogWriter::WriteDebugAll("SendCouponReward"); // the code is worth something: logs are uploaded
    OnNo();
}

void InputPromotionCodePopup::OnNo()
{
    Close();
    UIManager::Instance()->PlayClickSFX();
}
