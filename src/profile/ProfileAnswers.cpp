/*
 * Takes the game server's messages about players, belongings and achievements and hands them to
 * whatever keeps or shows them. Profile and inventory data go to the open profiles, the player's
 * own name and photo to MyUserData and MyNewPhoto, and achievement states to AchievementSystem;
 * rewards and news open pop-ups. The handlers keep no state. LogIfRefused and TellIfRefused return
 * true for a refusal, so success is the other branch.
 */
#include "profile/ProfileAnswers.h"

#include "client/TapRequests.h"
#include "client/player/MyUserData.h"
#include "data/texts/TextId.h"
#include "profile/AchievementSystem.h"
#include "profile/MyNewPhoto.h"
#include "profile/ProfilePopup.h"
#include "protocol/ResultCode.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"
#include "ui/popup/data/AwardPopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/popup/data/ToastPopupData.h"

// --- players

void GamePacketDispatcher_Response::UserProfile(const Response::UserProfile& message)
{
    // All open profiles get the answer, since ProfilePageProfile::OnUserProfile tells by the
    // player's number whether it is meant for that page.
    for (ProfilePopup* const profile : OpenPopups<ProfilePopup>())
        profile->OnUserProfile(message);
}

void GamePacketDispatcher_Response::ChangeName(const Response::ChangeName& message)
{
    if (LogIfRefused(message.Result, "info ChangeName")) {
        // A name in use has its own text; other refusals share a general one.
        const bool isTaken = ResultCode(message.Result) == ResultCode::AlreadyExists;
        UIManager::Instance()->OpenPopupCommon(
            MsgOkPopupData { Text(isTaken ? TextId::NameTaken : TextId::SomethingWentWrong) });
    } else {
        // The name comes from the answer, so the client keeps it in the form that the server sent
        // back.
        MyUserData::Instance()->UpdataAccountName(message.Name.value_or(""));
    }
}

void GamePacketDispatcher_Response::SaveProfilePhotoType(const Response::SaveProfilePhotoType& message)
{
    const bool isRefused = LogIfRefused(message.Result, "info SaveProfilePhotoType");
    // Called for a refusal too, or MyNewPhoto would go on counting the photo as awaited.
    MyNewPhoto::Instance()->OnAnswer(!isRefused);
    if (isRefused)
        UIManager::Instance()->OpenMessage(TextId::PhotoNotTaken);
}

// Whatever shows other players learns their names when it asks for them.
void GamePacketDispatcher_Notify::ChangeNameOther(const Notify::ChangeName&) { }

void GamePacketDispatcher_Notify::UserLevelUpReward(const Notify::UserLevelUpReward& message)
{
    LevelUpRewardPopupData data;
    // Passed on in the order received; LevelUpRewardPopup turns its own copy round.
    for (const auto& [level, chips] : message.Reward)
        data.Reward.emplace_back(level, chips);
    UIManager::Instance()->OpenPopupCommon(data);
}

void GamePacketDispatcher_Notify::NotificationImgPopup(const Notify::NotificationImgPopup& message)
{
    // The type goes along because it decides whether OnYes plays the sound of chips.
    UIManager::Instance()->OpenPopupCommon(
        ImageNotificationPopupData { message.ImgUrl.value_or(""), ImgNotificationType(message.Type) });
}

// --- what they own

void GamePacketDispatcher_Response::InventoryInfo(const Response::InventoryInfo& message)
{
    for (ProfilePopup* const profile : OpenPopups<ProfilePopup>())
        profile->OnPropertyList(message);
}

void GamePacketDispatcher_Notify::InventoryItemInfo(const Notify::InventoryItemInfo& message)
{
    for (ProfilePopup* const profile : OpenPopups<ProfilePopup>())
        profile->OnUpdateProperty(message);
}

void GamePacketDispatcher_Response::ResalePropertyItem(const Response::ResalePropertyItem& message)
{
    // A refusal has been told to the player by then, so only success needs a message here.
    if (!TellIfRefused(message.Result, "info ResalePropertyItem"))
        UIManager::Instance()->OpenMessage(TextId::DealDone);
}

// --- achievements

void GamePacketDispatcher_Notify::AchievementList(const Notify::AchievementList& message)
{
    AchievementSystem::Instance()->SyncStates(message.Achievement);
}

void GamePacketDispatcher_Notify::ChangeAchievement(const Notify::ChangeAchievement& message)
{
    // A message without an achievement is dropped, as there is nothing to update.
    if (message.Achievement)
        AchievementSystem::Instance()->UpdateState(*message.Achievement, true);
}

static TextId WhyNoReward(ResultCode result)
{
    // Two results have a reason that the player can understand; the others get the general text.
    switch (result) {
    case ResultCode::NotExistData:
        return TextId::NoRewardToCollect;
    case ResultCode::NotYet:
        return TextId::AchievementNotReached;
    default:
        return TextId::SomethingWentWrong;
    }
}

void GamePacketDispatcher_Response::GetAchievementReward(const Response::GetAchievementReward& message)
{
    UIManager* const ui = UIManager::Instance();
    // Only the message is shown here. The achievement's state is changed by ChangeAchievement and
    // AchievementList, and the rows follow from there.
    if (LogIfRefused(message.Result, "GetAchievementReward", Refusal::Numbered))
        ui->OpenMessage(WhyNoReward(ResultCode(message.Result)));
    else
        ui->OpenPopupCurrentTable(ToastPopupData { "", Text(TextId::RewardCollected) });
}
