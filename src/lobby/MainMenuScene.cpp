/*
 * Builds the main menu in its phone or tablet form, keeps it up to date and takes it down again.
 * OnLoad runs Build, which binds the widgets, fills them once and then subscribes to changes of
 * the player's data and mail. OnFrame moves the experience bar and starts Rebuild when the kind of
 * screen changes. Clear undoes what Build made, so the two can alternate. Pop-ups and the tutorial
 * run only between OnBegin and OnEnd.
 */
#include "lobby/MainMenuScene.h"

#include "base/scene/ApplicationManager.h"
#include "base/scene/SceneManager.h"
#include "client/GameClient.h"
#include "client/device/AppUpdate.h"
#include "client/photo/UserPhotoLoader.h"
#include "client/player/Bankroll.h"
#include "client/player/MyUserData.h"
#include "client/report/StatisticManager.h"
#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/Option.h"
#include "data/patch/NewVersionChecker.h"
#include "data/tables/GameExpScript.h"
#include "data/texts/TextId.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Text.h"
#include "engine/core/Clock.h"
#include "engine/sound/SoundManager.h"
#include "engine/view/Label.h"
#include "engine/view/ProgressBar.h"
#include "engine/view/Sprite.h"
#include "events/EventManager.h"
#include "events/EventValentinesDay.h"
#include "events/tutorial/TutorialManager.h"
#include "protocol/ShopMessages.h"
#include "social/MailBoxManager.h"
#include "social/facebook/SocialPlayerBonusRequester.h"
#include "ui/UIManager.h"
#include "ui/popup/EventPopupQueue.h"
#include "ui/popup/data/ToastPopupData.h"
#include "ui/screen/SceneLoadingUI.h"
#include "ui/screen/ScreenManager.h"

// What Clear destroys. A further root object in the menu's scene has to be added here, or it
// outlives the menu.
static constexpr const char* kRoots[] = { "/mainmenu", "/billboard" };
static constexpr Money kAlmostLost = 400; // less than this, and the server helps out

Routine MainMenuScene::OnLoad(SceneType, SceneType prevSceneType)
{
    // The loading screen still covers everything after the start.
    if (prevSceneType != SceneType::LoadBaseResources) {
        // OnCompleteChange ends the load with the same id, also when it was not begun here.
        co_await UIManager::Instance()->sceneLoadingUI()->BeginLoad(kLoadId);
        co_await EndOfFrame();
    }
    // Throws when the menu can't be read, and then nothing below is run.
    co_await Build();
    CheckNewestVersion();
    StatisticManager::Instance()->SendBaseInfo();

    // An option that is missing or no number gives 0, so no music. The clamp turns a stored 1.7
    // into 1.
    const float music = ParseNumber<float>(Option::GetValue("music").value_or("")).value_or(0);
    SoundManager::Get().SetMusicVolume(std::clamp(music, 0.0f, 1.0f), 1);
    SocialPlayerBonusRequester::Instance()->RequestBonusList(MyUserData::Instance()->playerUid());
}

Routine MainMenuScene::Build()
{
    // Kept from before the load, because OnFrame compares it with the screen to notice a change.
    _isTablet = ScreenManager::Instance()->IsTablet();
    App::Get().LoadScene(_isTablet ? "mainmenu_tab" : "mainmenu");
    // The loaded objects can be found only from the next frame on.
    co_await NextFrame();
    // BindWidgets uses this object without a test of its own, so the throw has to come before it.
    if (!App::Get().FindObject("/mainmenu/UI Root")) {
        SceneManager::Instance()->ChangeScene(SceneType::Patch); // which asks the player
        throw std::runtime_error("the menu can't be read");
    }
    BindWidgets();
    // Both need the bound widgets. They are called by hand once, as the subscriptions tell only of
    // later changes.
    OnUpdateUserData();
    onUpdateMailBoxInfo();
    _subscriptions.Add(MyUserData::Instance()->onUpdateUserData, this, &MainMenuScene::OnUpdateUserData);
    _subscriptions.Add(MailBoxManager::Instance()->onUpdateMailBoxInfo, this, &MainMenuScene::onUpdateMailBoxInfo);
    EventValentinesDay::SetMainmenuCharacter(EventManager::Instance()->IsEventOn(EventCode::ValentinesDay));
}

void MainMenuScene::Clear()
{
    // Comes before the objects go, so that no update writes to widgets that are being destroyed.
    // It also keeps a second Build from subscribing twice.
    _subscriptions.Clear();
    for (const char* const root : kRoots) {
        if (SceneObject* const object = App::Get().FindObject(root))
            object->Destroy();
    }
}

// A phone unfolds. The old menu goes when it has been drawn: the new one is there in the next frame, and its tutorial
// finds neither steps nor camera of the old one.
Routine MainMenuScene::Rebuild()
{
    co_await EndOfFrame();
    Clear();
    co_await Build();
}

void MainMenuScene::BindWidgets()
{
    const SceneObject& root = *App::Get().FindObject("/mainmenu/UI Root");
    const SceneObject& top = *root.FindPart("top");
    _userName = top.FindPart<Label>("profile/name");
    _bankroll = top.FindPart<Label>("chip/bankroll");
    _photoLoader = top.FindPart<UserPhotoLoader>("profile/pic");
    _exp = top.FindPart<Label>("profile/exp");
    _level = top.FindPart<Label>("profile/level");
    _expBar = top.FindPart<ProgressBar>("profile/slider");
    _barMask = top.FindPart<Sprite>("profile/slider/background/mask");
    _mailCountObj = top.FindPart("friend/pic");
    _mailCount = top.FindPart<Label>("friend/pic/count");
    _FacebookLoginButton = root.FindPart("bottom/loginWithFacebookButton");
    _facebookInvitedButton = root.FindPart("bottom/invitedFacebookButton");
    // The bar starts empty. The mask's full width has to be read before OnFrame narrows it, or the
    // bar would be measured against a smaller one.
    _expBar->SetValue(0);
    _barMashInitWidth = _barMask->Width();
}

Routine MainMenuScene::OnBegin(SceneType, SceneType)
{
    TutorialManager::Instance()->StartToOpen(); // comes first
    UIManager::Instance()->eventPopupQueue()->StartToOpen();
    co_return;
}

Routine MainMenuScene::OnCompleteChange(SceneType, SceneType)
{
    co_await EndOfFrame();
    co_await UIManager::Instance()->sceneLoadingUI()->EndLoad(kLoadId);
}

// A new login that found no table. Whoever was joining one before gets no answer any more.
Routine MainMenuScene::OnRefresh()
{
    // The menu itself stays as it is; only the load of joining a table is ended.
    return UIManager::Instance()->sceneLoadingUI()->EndLoad(SceneLoadingUI::kTableJoin);
}

Routine MainMenuScene::OnEnd(SceneType, SceneType)
{
    UIManager::Instance()->eventPopupQueue()->StopToOpen();
    TutorialManager::Instance()->StopToOpen();
    co_return;
}

Routine MainMenuScene::OnUnload(SceneType, SceneType)
{
    // The handle counts as true while Rebuild runs. Clearing earlier would let its Build load a
    // new menu after this scene has gone.
    while (_rebuild) // it would leave a menu behind
        co_await NextFrame();
    Clear();
}

// --- the player

void MainMenuScene::OnUpdateUserData()
{
    const MyUserData& me = *MyUserData::Instance();
    _userName->SetText(me.accountName());
    _bankroll->SetText(PrintBankroll(me.bankroll()));
    _photoLoader->Load(me.playerUid(), me.avatarType(), me.avatarUrl(), true);
    SetLevel(me.level(), me.exp());
    // Runs with each update, so the request is repeated as long as the bankroll stays low: 399
    // asks, 400 does not.
    AskForChipsWhenAlmostLost();
    const bool isFacebook = me.loginUserType() == LoginUserType::Facebook;
    _FacebookLoginButton->SetActive(!isFacebook);
    _facebookInvitedButton->SetActive(isFacebook);
}

void MainMenuScene::AskForChipsWhenAlmostLost()
{
    if (MyUserData::Instance()->bankroll() < kAlmostLost)
        GameClient::Instance()->SendPacket(Request::TakeAlmostLostFreeChip());
}

void MainMenuScene::SetLevel(int level, uint64_t exp)
{
    _level->SetText("Level " + std::to_string(level));
    // Without a value for this level the text is "0/0" and the bar stays empty. With 150 of 600 it
    // is "150/600" and the ratio 0.25.
    const std::optional<uint32_t> required = GameScript::gameExpData->TryGetRequireExpNextLevel(level);
    _exp->SetText(required ? std::to_string(exp) + "/" + std::to_string(*required) : "0/0");
    _expRatioForAnim = required.value_or(0) > 0 ? float(exp) / float(*required) : 0;
    // The bar isn't moved here; OnFrame does that from the next frame on.
    _isUpdateExpBarForAnim = true;
}

// The bar fills within a second.
void MainMenuScene::OnFrame()
{
    // One rebuild at a time. Build reads the screen anew, and a change that comes after that is
    // found here once the handle is free.
    if (!_rebuild && _isTablet != ScreenManager::Instance()->IsTablet())
        _rebuild = StartRoutine(Rebuild());
    if (!_isUpdateExpBarForAnim)
        return;
    // During a rebuild the old bar is gone before the new one is bound. The flag may drop, as
    // Build calls SetLevel, which sets it again.
    if (!_expBar) {
        _isUpdateExpBarForAnim = false;
        return;
    }
    // Adds the seconds since the last frame, so a full bar takes one second and a ratio of 0.25 a
    // quarter of it. When the ratio falls from 0.9 to 0.1, as after a new level, the value is
    // already beyond it and the bar jumps to 0.1 at once.
    const float value = _expBar->Value() + Clock::GameDelta();
    // Tested before the value is cut to the ratio, so the last step still lands exactly on it.
    _isUpdateExpBarForAnim = value <= _expRatioForAnim;
    _expBar->SetValue(std::min(value, _expRatioForAnim));
    // The mask shrinks as the bar grows: 200 wide at a value of 0.25, it still covers 150.
    _barMask->SetWidth(_barMashInitWidth - int(float(_barMashInitWidth) * _expBar->Value()));
}

void MainMenuScene::onUpdateMailBoxInfo()
{
    MailBoxManager& mailBox = *MailBoxManager::Instance();
    // Comes first, as the count is read from the same info just below.
    mailBox.SetMailInfoCount();
    const int count = mailBox._mailBoxInfo.TotalNewCount;
    _mailCountObj->SetActive(count != 0);
    _mailCount->SetText(count != 0 ? std::to_string(count) : "");
}

// --- the app's version

// None when a part is no number.
static std::optional<std::vector<int32_t>> ReadVersion(std::string_view text)
{
    // "1.12.3" becomes 1, 12 and 3. Empty parts are dropped, so a text without any part gives an
    // empty list and not none; the caller tests for that.
    std::vector<int32_t> numbers;
    for (const std::string_view part : SplitDroppingEmpty(text, ".")) {
        const auto number = ParseNumber<int32_t>(part);
        if (!number)
            return std::nullopt;
        numbers.push_back(*number);
    }
    return numbers;
}

static void AnnounceNewVersion()
{
    // Put into the queue that OnBegin starts, and not opened at once, because the answer may come
    // while the menu is still loading. A tap runs OpenStorePage.
    UIManager::Instance()->eventPopupQueue()->Reserve(
        DealerGuidePopupData { { Text(TextId::NewVersionHere), Text(TextId::NewVersionTap),
            GameScript::globalData->GetFloat("TIMER_NEW_VERSION_UPDATE_TOAST"), &OpenStorePage } });
}

void MainMenuScene::CheckNewestVersion()
{
    // The answer comes through the delegate, so nothing after this call may count on it.
    NewVersionChecker::Instance()->GetVersion(Delegate<std::string>(this, &MainMenuScene::OnNewestVersion));
}

void MainMenuScene::OnNewestVersion(const std::string& newest)
{
    const std::string& current = ApplicationManager::Instance()->gameVersion;
    LogWriter::WriteInfoAll("[NewVersionChecker] NewestVersion: {}, CurrentVersion: {}", newest, current);
    if (newest == current)
        return;
    const auto newestNumbers = ReadVersion(newest), currentNumbers = ReadVersion(current);
    if (!newestNumbers || !currentNumbers)
        return;
    // The lists are compared number by number, so 1.10.0 is newer than 1.9.5, which a comparison
    // of texts would deny. The lengths must match, as 1.2.0 would otherwise count as newer than
    // 1.2. An older version in the store is passed over in silence.
    if (newestNumbers->empty() || newestNumbers->size() != currentNumbers->size())
        LogWriter::WriteErrorAll("[Game] invalid version length. Newest version={} Stored version={}", newest, current);
    else if (*newestNumbers > *currentNumbers)
        AnnounceNewVersion();
}
