/*
 * Flattens the achievement trees of the game data into one list and keeps the server's states in
 * it. LoadList builds the list depth-first through Add, and _achievementsDict maps an achievement
 * to its place there, so the two must be filled and cleared together. UpdateState writes the
 * server's values, raises onUpdateState and passes newly claimable ones to the notice opener.
 */
#include "profile/AchievementSystem.h"

#include "client/player/MyUserData.h"
#include "data/GameScript.h"
#include "profile/AchievementCompleteNoticeOpener.h"

void AchievementSystem::OnCreated() { _noticeOpener = &Object().GetOrAddComponent<AchievementCompleteNoticeOpener>(); }

void AchievementSystem::LoadList()
{
    const uint64_t player = MyUserData::Instance()->playerUid();
    if (player != 0 && player == _lastLoadingPlayerUid)
        return;
    _lastLoadingPlayerUid = player;
    _achievements.clear();
    _achievementsDict.clear();
    // Notices still queued belong to the former player.
    _noticeOpener->Clear();
    const AchievementSystemScript& scripts = *GameScript::contents.achievementSystemData;
    for (const uint16_t root : scripts.GetRootNodes()) {
        // Whoever has something below him is listed as a root, too.
        const AchievementSystemScript::Data& script = *scripts.GetData(root);
        if (script.parentIdx != 0)
            continue;
        Add(script, 0);
        // The last entry added closes the category, but a category with nothing below it stays
        // Top. With two achievements in the first category and none in the second, the places are
        // 0 Top, 1 Middle, 2 Bottom, 3 empty, 4 Top, 5 empty.
        if (_achievements.back()->depth > 0)
            _achievements.back()->slotPos = SlotPosition::Bottom;
        _achievements.emplace_back();
    }
}

void AchievementSystem::Add(const AchievementSystemScript::Data& script, int depth)
{
    // count() is the place that the push below will fill, so nothing may be added to the list in
    // between.
    if (!_achievementsDict.emplace(script.idx, count()).second)
        return; // a circle in the game data
    _achievements.push_back(Data { .arrIndex = count(),
        .depth = depth,
        .slotPos = depth == 0 ? SlotPosition::Top : SlotPosition::Middle,
        .scriptData = &script });
    if (const auto* const children = GameScript::contents.achievementSystemData->GetChildNodes(script.idx)) {
        for (const AchievementSystemScript::Data& child : *children)
            Add(child, depth + 1);
    }
}

const AchievementSystem::Data* AchievementSystem::GetDataBySortedArrIndex(int arrIndex) const
{
    if (arrIndex < 0 || arrIndex >= count() || !_achievements[size_t(arrIndex)])
        return nullptr;
    return &*_achievements[size_t(arrIndex)];
}

const AchievementSystem::Data* AchievementSystem::GetDataByAchievementIdx(uint16_t achievementIdx) const
{
    const auto found = _achievementsDict.find(achievementIdx);
    return found == _achievementsDict.end() ? nullptr : GetDataBySortedArrIndex(found->second);
}

const AchievementSystem::Data* AchievementSystem::GetNextClaimable(int startArrIndex) const
{
    if (startArrIndex < 0 || startArrIndex >= count())
        return nullptr;
    for (int i = 0; i < count(); ++i) {
        // The start itself is looked at first: from 6 in a list of 8 the order is 6, 7, 0 and so
        // on to 5.
        const Data* const data = GetDataBySortedArrIndex((startArrIndex + i) % count());
        if (data && data->state == AchievementStates::Claim)
            return data;
    }
    return nullptr;
}

void AchievementSystem::SyncStates(const Struct::List<Struct::AchievementData>& states)
{
    for (const Struct::AchievementData& state : states)
        UpdateState(state, false);
}

void AchievementSystem::UpdateState(const Struct::AchievementData& state, bool justChanged)
{
    // The list has to be the current player's before a place is looked up, as a new list starts
    // without states.
    LoadList();
    const auto found = _achievementsDict.find(state.AchievementIdx);
    if (found == _achievementsDict.end()) {
        LogWriter::WriteDebugAll("[Achievement] Given achievement idx not exists. idx: {}", state.AchievementIdx);
        return;
    }
    Data& data = *_achievements[size_t(found->second)];
    data.currValue = state.CurrentValue;
    data.state = AchievementStates(state.State);
    onUpdateState(data);
    // SyncStates passes false, so a login does not announce again what was already claimable.
    if (justChanged && data.state == AchievementStates::Claim)
        _noticeOpener->AddCompletedIdxQueue(state.AchievementIdx);
}
