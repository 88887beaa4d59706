/*
 * Fills one row with a player and carries out its buttons. setUserInfo comes first: it stores the
 * player in _info, on which the buttons rely, and sets name, photo, state and the choice of
 * buttons. ShowFacebook may follow to add the second name and photo. Rows are used again for other
 * players, so what was shown before is compared with what comes now, both for the lamp and for the
 * Facebook photo.
 */
#include "social/friends/friendUser.h"

#include "base/scene/SceneManager.h"
#include "base/text/CleanText.h"
#include "client/photo/UserPhotoLoader.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Label.h"
#include "engine/view/Picture.h"
#include "engine/view/Tweens.h"
#include "protocol/Money.h"
#include "social/FriendListData.h"
#include "social/friends/friendPopup.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/FriendPopupData.h"
#include "ui/popup/data/ProfilePopupData.h"
#include "ui/widget/DownloadTexture.h"

static constexpr int kDay = 24 * 60 * 60; // seconds

void friendUser::Describe(ComponentInfo& info)
{
    info.Handler("SendInviteFriendMail", &friendUser::SendInviteFriendMail);
    info.Handler("SendDeleteFriend", &friendUser::SendDeleteFriend);
    info.Handler("AddMessageUserList", &friendUser::AddMessageUserList);
    info.Handler("OnProfile", &friendUser::OnProfile);
}

void friendUser::OnCreated()
{
    _name = FindPart<Label>("name");
    _status = FindPart<Label>("lastlogintime");
    _pic = FindPart<UserPhotoLoader>("pic");
    for (TweenAlpha* const light : FindPart("accessOn")->GetComponentsBelow<TweenAlpha>(true))
        _lights.push_back(light);
}

std::string friendUser::GetUserLastLoginTime(int day)
{
    struct Span {
        int End, Days; // before so many days; of so many
        TextId One, Many;
    };
    // Sorted by End, as the first span that fits is taken. 6 days stay days, 13 / 7 = 1 gives
    // LastWeek, 29 / 7 = 4 gives four weeks, 364 / 30 = 12 gives twelve months, and 800 / 365 = 2
    // gives two years. The division drops the rest.
    static constexpr Span spans[] = { { 7, 1, TextId::Yesterday, TextId::DaysAgo },
        { 30, 7, TextId::LastWeek, TextId::WeeksAgo }, { 365, 30, TextId::LastMonth, TextId::MonthsAgo },
        { INT_MAX, 365, TextId::LastYear, TextId::YearsAgo } };
    // Less than a whole day counts as today, and so does a negative number.
    if (day <= 0)
        return Text(TextId::Today);
    const Span& span = *std::ranges::find_if(spans, [day](const Span& one) { return day < one.End; });
    const int count = day / span.Days;
    return count == 1 ? Text(span.One) : FillPlaceholders(Text(span.Many), { std::to_string(count) });
}

void friendUser::setUserInfo(const Struct::FriendInfo& info, int index, List list)
{
    // Compared before _info is overwritten; afterwards the two would always be equal.
    const bool isSameUser = _info.FriendUniqueID == info.FriendUniqueID;
    const uint64_t uid = info.FriendUniqueID;
    _info = info;
    const auto show = [this](const char* part, bool isShown) { FindPart(part)->SetActive(isShown); };
    // Rows alternate between two backgrounds: index 0 gets the second, index 1 the first.
    show("userBackground1", index % 2 == 1);
    show("userBackground2", index % 2 == 0);

    _pic->ChangeTo(uid, AvatarType(info.AvatarType), info.AvatarUrl.value_or(""));

    const bool isOnline = info.StateType != 0;
    std::string status = "$" + Money(info.Bankroll).ToString(",", Money::Unit::Maximum, 1);
    // Only for those who are offline. 90000 seconds / 86400 = 1 whole day, which reads as
    // Yesterday.
    if (!isOnline)
        status += " / " + GetUserLastLoginTime(info.IntervalSeconds / kDay);
    _status->SetText(std::move(status));
    _name->SetText(PlayerName(info.AccountName.value_or("")));
    ShowState(isOnline, isSameUser);

    const FriendListData& friends = *FriendListData::Instance();
    const bool isFriend = friends.isFriend(uid);
    // Either the button to add or the one to remove is there, never both. Writing needs a friend
    // and the friends' own list, so a friend who turns up in a search has no such button.
    show("request", !isFriend);
    show("delete", isFriend);
    show("message", isFriend && list == List::Friends);
    show("newfriend", friends.isNewFriend(uid));
}

// The lamp lights up before the player's eyes when somebody comes.
void friendUser::ShowState(bool isOnline, bool isSameUser)
{
    // True only if this row already showed the same player as offline. A row taken over by another
    // player, or one whose player was online before, gets its lamp fully lit without the effect.
    // The old _isOnline is needed here, so it is replaced afterwards.
    const bool isComing = isOnline && isSameUser && !_isOnline;
    _isOnline = isOnline;
    // The lights are parts of accessOn, so it is activated before they play.
    FindPart("accessOn")->SetActive(isOnline);
    FindPart("accessOff")->SetActive(!isOnline);
    for (const auto& light : _lights) {
        light->SetToEnd();
        if (!isComing)
            continue;
        light->Rewind();
        light->PlayForward();
    }
}

void friendUser::ShowFacebook(const FriendFaceBookInfo& info)
{
    Label& name = *FindPart<Label>("facebookname");
    name.SetText("(" + PlayerName(info.FaceBookName) + ")");
    Vector3 place = name.Object().LocalPosition();
    // The right edge stays fixed while the left one follows the first name. With X 100 and width
    // 200 the edge is 300; a first name at 40, printed 90 wide, moves X to 40 + 90 + 20 = 150 and
    // leaves a width of 150. The next call again finds 150 + 150 = 300, so the edge does not
    // wander when the row is used again.
    const float end = place.X + float(name.Width()); // before the lamp
    place.X = _name->Object().LocalPosition().X + _name->PrintedSize().X + 20;
    name.Object().SetLocalPosition(place);
    name.SetSize(int(std::lround(end - place.X)), name.Height());
    DownloadTexture& photo = *FindPart<DownloadTexture>("facebookphoto");
    // Exchange stores the new address and returns the old one. If they are equal, the photo stays
    // and is not loaded again, which matters as rows are refilled at every change of state.
    if (std::exchange(photo.url, info.FacebookAvatarUrl) == info.FacebookAvatarUrl)
        return;
    photo.StopAllRoutines(); // the picture of whom the row showed before
    // Emptied at once, or the former player's face would stand beside the new name until the
    // download is done.
    photo.Object().GetComponent<Picture>()->SetTexture({});
    photo.StartRoutine(photo.Reload());
}

void friendUser::Ask(FriendYesNoPopupType question)
{
    UIManager* const ui = UIManager::Instance();
    // A second tap while a question is open does not open another. The photo of the row goes
    // along, so that the popup can show it without loading it.
    if (!ui->IsOpenedPopupCommon(PopupType::FriendYesNo, false))
        ui->OpenPopupCommon(FriendYesNoPopupData { question, PlayerName(_info.AccountName.value_or("")),
            _info.FriendUniqueID, 0, AvatarType::Default, "", _pic->photoTex() });
}

void friendUser::SendInviteFriendMail() { Ask(FriendYesNoPopupType::AddFriendYesOrNo); }
void friendUser::SendDeleteFriend() { Ask(FriendYesNoPopupType::DeleteFriendYesOrNo); }

void friendUser::AddMessageUserList()
{
    // The row must sit somewhere below a friendPopup, which is searched for upwards from here.
    Object().GetComponentAbove<friendPopup>()->MessageUserAddOnClient(_info.FriendUniqueID);
}

void friendUser::OnProfile()
{
    UIManager* const ui = UIManager::Instance();
    // The name is passed on as the label shows it, not as it stands in _info.
    ui->OpenPopupCurrentTable(
        ProfilePopupData { ProfilePage::Profile, _info.FriendUniqueID, AvatarType(_info.AvatarType),
            _info.AvatarUrl.value_or(""), _name->Text(), SceneManager::Instance()->CurrScene() });
    ui->PlayClickSFX();
}
