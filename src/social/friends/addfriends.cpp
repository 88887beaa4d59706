/*
 * Looks up players by name and lists those found, and for players signed in with Facebook switches
 * to a second page of friends from there. A search leaves through SendFindFriend; its outcome
 * comes in through SetFindFriendList or OnSearchRefused, which replace _findFriendInfoList.
 * Refresh then tells the row list how many rows there are, and the row list calls
 * OnUpdateFindFriendSlot to fill them by index. News from FriendListData ends in the same Refresh,
 * which does nothing while the page is inactive, so OnShown has to catch up.
 */
#include "social/friends/addfriends.h"

#include "client/TapRequests.h"
#include "client/facebook/FacebookManager.h"
#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "engine/basics/Text.h"
#include "engine/core/ComponentInfo.h"
#include "engine/core/SceneObject.h"
#include "engine/view/Input.h"
#include "engine/view/Label.h"
#include "engine/view/Panel.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/Sprite.h"
#include "engine/view/TextField.h"
#include "engine/view/Toggle.h"
#include "engine/view/Tweens.h"
#include "social/FriendListData.h"
#include "social/facebook/FindFacebookFriend.h"
#include "social/facebook/FriendAppRequest.h"
#include "social/friends/facebookFriends.h"
#include "social/friends/friendUser.h"
#include "ui/UIManager.h"

static constexpr float kPaleSearch = 0.2f; // while there is nothing to look for
static constexpr int kBelowTabs = 2; // the group of the tweens that lead there

void addfriends::Describe(ComponentInfo& info)
{
    info.Field("list", &addfriends::_listRegion);
    info.Field("listBelowTabs", &addfriends::_listRegionBelowTabs);
    info.Handler("SendFindFriend", &addfriends::SendFindFriend);
    info.Handler("OnFacebookInvite", &addfriends::OnFacebookInvite);
    info.Handler("OnClickAddFriendTab", &addfriends::OnClickAddFriendTab);
    info.Handler("OClickninviteFriendTab", &addfriends::OClickninviteFriendTab);
}

void addfriends::OnCreated()
{
    _byName = FindPart("pelnarFriends");
    _onFacebook = FindPart<facebookFriends>("facebookFriends");
    _searchFriendInputLabel = FindPart<TextField>("pelnarFriends/input/Label");
    _searchFriendButton = FindPart<Sprite>("pelnarFriends/search");
    _nobody = FindPart("pelnarFriends/nobody");
    _explainLabel = _nobody->FindPart<Label>("text");
    for (TweenAlpha* const light : _nobody->FindPart("lights")->GetComponentsBelow<TweenAlpha>(true))
        _lights.push_back(light);
    _friendScrollview = FindPart<ScrollArea>("pelnarFriends/friendlist");
    _friendListWrapContent = FindPart<RowList>("pelnarFriends/friendlist/startPos");
    _friendListWrapContent->FillRow.Add(this, &addfriends::OnUpdateFindFriendSlot);
    _searchFriendInputLabel->Submitted.Add(this, [this](TextField& field) {
        Input::Deselect(field.Object()); // a keyboard on the screen would cover who is found
        SendFindFriend();
    });
    _searchFriendInputLabel->Changed.Add(this, &addfriends::ExplainSearch);
    // When the player changes, the results and the text typed by the one before must go.
    MyUserData::Instance()->onChangePlayer.Add(this, &addfriends::Clear);
    FriendListData::Instance()->onUpdateFriends.Add(this, &addfriends::Refresh);
    FriendListData::Instance()->onUpdateFriendState.Add(this, &addfriends::SetUserState);
}

// The lamp goes out when nobody was found.
void addfriends::Explain(TextId sentence)
{
    _explainLabel->SetText(Text(sentence));
    // Only this one sentence lights the lamp. NoPlayerFound and SomethingWentWrong both put it
    // out, in half the time it takes to light up.
    const bool isLit = sentence == TextId::SearchByName;
    for (const Ref<TweenAlpha>& light : _lights) {
        light->Duration = isLit ? 0.3f : 0.15f;
        light->Play(isLit);
    }
}

// Also runs at each change of the text, so a message about a failed search gives way to the normal
// hint once the player types again.
void addfriends::ExplainSearch() { Explain(TextId::SearchByName); }

void addfriends::Clear()
{
    _findFriendInfoList.clear();
    _searchFriendInputLabel->SetValue("");
    Refresh();
}

void addfriends::OnShown()
{
    // Only a Facebook login gets the tabs, and it starts on the Facebook page. Others go straight
    // to the search by name.
    const bool isFacebook = MyUserData::Instance()->loginUserType() == LoginUserType::Facebook;
    FindPart<Toggle>(isFacebook ? "tabMenu/inviteFriend" : "tabMenu/addFriend")->SetValue(true);
    PlaceSearch(isFacebook);
    ShowFacebook(isFacebook);
    // Back to dark first, so that ExplainSearch lets the lamp light up anew at each showing.
    for (const Ref<TweenAlpha>& light : _lights)
        light->Rewind();
    ExplainSearch();
    // Results of an earlier search are kept while the page is hidden, but updates in that time
    // skipped the rows.
    Refresh();
}

void addfriends::PlaceSearch(bool hasTabs)
{
    FindPart("tabMenu")->SetActive(hasTabs);
    // The tweens of this group serve as two fixed places: their start is the layout without tabs,
    // their end the one below the tabs. They jump there and are not played. Tweens of other groups
    // stay untouched.
    for (Tween* const place : _byName->GetComponentsBelow<Tween>(true)) {
        if (place->Group == kBelowTabs)
            hasTabs ? place->SetToEnd() : place->Rewind();
    }
    _friendScrollview->GetPanel().SetBaseClipRegion(hasTabs ? _listRegionBelowTabs : _listRegion);
}

void addfriends::ShowFacebook(bool isShown)
{
    _byName->SetActive(!isShown);
    _onFacebook->Object().SetActive(isShown);
    // Comes after SetActive, because facebookFriends ignores the call while it is inactive.
    _onFacebook->SetFacebookFriendList();
    FacebookManager* const network = FacebookManager::Instance();
    const bool isKnown = !FriendListData::Instance()->_FacebookFriendInfoList.empty();
    // Asks only when the page is shown, the list is empty and no such job is running. A player
    // with no friends there is therefore asked for again each time the tab is opened, while a
    // filled list is not loaded a second time.
    if (isShown && !isKnown && !network->IsJobInProcess(FacebookJobType::FindFacebookFriend)) {
        // Noted before the request goes out; facebookFriends hands this load state to its note in
        // each frame.
        FriendListData::Instance()->_facebookLoad.Ask();
        network->RequestJob(
            FacebookJobType::FindFacebookFriend, FindFacebookFriend::Data { "me/friends?fields=picture,name,id" });
    }
}

void addfriends::OnFrame()
{
    // Blanks alone count as nothing: three spaces are trimmed to an empty text and the button
    // stays at 0.2, while a single letter makes it opaque.
    const bool isEmpty = Trim(_searchFriendInputLabel->ValueWhenLeft()).empty();
    _searchFriendButton->SetAlpha(isEmpty ? kPaleSearch : 1);
}

void addfriends::SendFindFriend()
{
    const std::string name = _searchFriendInputLabel->Value();
    _wanted = name; // also when the first search for him is still under way
    // If the request is not sent, hint, log and sound are left out, but _wanted already holds the
    // new name. From then on IsLookingFor says no to an answer for any other name.
    if (!TapRequests::Send(Request::FindFriend { name }))
        return;
    ExplainSearch();
    LogWriter::WriteDebugAll("FindFriend send name: " + name);
    UIManager::Instance()->PlayClickSFX();
}

void addfriends::OnFacebookInvite()
{
    FriendAppRequest::Invite();
    UIManager::Instance()->PlayClickSFX();
}

void addfriends::SetFindFriendList(const Struct::List<Struct::FindFriendInfo>& list)
{
    _findFriendInfoList.assign(list.begin(), list.end());
    Explain(_findFriendInfoList.empty() ? TextId::NoPlayerFound : TextId::SearchByName);
    // A search without a result is also heard, not just seen.
    if (_findFriendInfoList.empty())
        UIManager::Instance()->PlayClickSFX();
    // The spring is stopped before the jump, so that a movement still under way does not carry the
    // new list off its start.
    _friendScrollview->StopSpring();
    _friendScrollview->GoToStart();
    Refresh();
}

void addfriends::OnSearchRefused()
{
    // The order matters: an empty list makes SetFindFriendList explain NoPlayerFound, which the
    // next line replaces. The other way round, a refused search would look like one that found
    // nobody.
    SetFindFriendList({});
    Explain(TextId::SomethingWentWrong);
}

void addfriends::Refresh()
{
    if (!IsActiveAndEnabled())
        return;
    _nobody->SetActive(_findFriendInfoList.empty());
    FindPart("pelnarFriends/explain")->SetActive(!_findFriendInfoList.empty());
    // Both ends are included: three players give 0 to 2, none give 0 to -1, which is an empty
    // range.
    _friendListWrapContent->SetRange(0, int(_findFriendInfoList.size()) - 1);
    // Two searches that find three players each have the same range, so the rows must be filled
    // again explicitly to show the new names.
    _friendListWrapContent->Refill();
}

void addfriends::SetUserState(uint64_t uniqueID)
{
    // Null for somebody who is not among the friends; a found player then keeps the state that
    // came with the search. The list holds copies, so a friend's new state has to be written into
    // it here.
    const Struct::FriendInfo* const info = FriendListData::Instance()->getFriendInfo(uniqueID);
    for (Struct::FindFriendInfo& found : _findFriendInfoList) {
        if (info && found.FindUniqueID == uniqueID)
            found.StateType = info->StateType;
    }
    Refresh();
}

void addfriends::OnUpdateFindFriendSlot(SceneObject& row, int, int index)
{
    // The index must lie within the list. Refresh keeps to that by setting the range from the
    // list's present size.
    const Struct::FriendInfo info = friendUser::ToFriend(_findFriendInfoList[size_t(index)]);
    row.GetComponent<friendUser>()->setUserInfo(info, index, friendUser::List::Others);
}
