/*
 * Shows the player's achievements in a scrolled list that reuses its row objects. LoadPageData
 * shows the list on his own profile and a notice on others. OnUpdateAchievementState then redraws
 * a changed row and, once its reward is collected, lets the list move on to the next one. Rows
 * differ in height, so positions are summed from the same bounds that the list asks for.
 */
#include "profile/ProfilePageAchievement.h"

#include <algorithm>

#include "client/player/MyProfile.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Panel.h"
#include "engine/view/ScrollArea.h"
#include "engine/view/ScrollSpring.h"
#include "profile/ProfileAchievementSlot.h"
#include "ui/UIManager.h"
#include "ui/widget/UIWrapContentEx.h"

static constexpr float kWidth = 505, kCategoryHeight = 112, kHeight = 90;
static constexpr float kSpring = 2, kStampSeconds = 0.8f;

void ProfilePageAchievement::Describe(ComponentInfo& info)
{
    info.Handler("OnOpenMyPage", &ProfilePageAchievement::OnOpenMyPage);
}

void ProfilePageAchievement::Init(IProfilePopup* profilePopup)
{
    IProfilePage::Init(profilePopup);
    _contents = FindPart("contents");
    _notice = FindPart("notice");
    _wrapContents = _contents->FindPart<UIWrapContentEx>("view/startPos");
    _wrapContents->onAdded.Add(this, &ProfilePageAchievement::OnAdded);
    _wrapContents->queryBoundsHandler = [this](int arrIndex) { return HandleQueryBounds(arrIndex); };
}

void ProfilePageAchievement::OnOpen()
{
    whileOpen.Add(
        AchievementSystem::Instance()->onUpdateState, this, &ProfilePageAchievement::OnUpdateAchievementState);
}

// The first reward that waits lies at the top.
Routine ProfilePageAchievement::LoadPageData()
{
    const bool isMine = _profilePopup->IsMyProfile();
    _contents->SetActive(isMine);
    _notice->SetActive(!isMine);
    if (!isMine)
        co_return;
    AchievementSystem& achievements = *AchievementSystem::Instance();
    achievements.LoadList();
    // A spring still running from before would pull the list away from the place set below.
    _wrapContents->scroll()->StopSpring();
    const AchievementSystem::Data* const claimable = achievements.GetNextClaimable(0);
    // If no reward waits, the list begins at row 0.
    MoveSlotBySortedArrIndex(claimable ? claimable->arrIndex : 0, false);
    _wrapContents->maxCount = achievements.count();
    _wrapContents->ResetContents();
}

Box ProfilePageAchievement::HandleQueryBounds(int arrIndex) const
{
    const AchievementSystem::Data* const data = AchievementSystem::Instance()->GetDataBySortedArrIndex(arrIndex);
    // No data means a gap, which takes 20; a category takes 112 and an achievement 90.
    const float height = !data ? ProfileAchievementSlot::kGapHeight : data->depth == 0 ? kCategoryHeight : kHeight;
    return { { 0, -height, 0 }, { kWidth, 0, 0 } };
}

void ProfilePageAchievement::OnAdded(SceneObject& slot, int arrIndex)
{
    slot.GetComponent<ProfileAchievementSlot>()->SetData(
        AchievementSystem::Instance()->GetDataBySortedArrIndex(arrIndex));
}

void ProfilePageAchievement::OnUpdateAchievementState(const AchievementSystem::Data& data)
{
    // A row without an object needs nothing now: OnAdded reads its state when it comes into view.
    for (const UIWrapContentEx::SlotData& slot : _wrapContents->slots()) {
        if (slot.realIndex == data.arrIndex)
            slot.trans->GetComponent<ProfileAchievementSlot>()->SetData(&data, true);
    }
    // The list moves on when a reward has been collected, not when one has just become claimable.
    if (data.state != AchievementStates::Complete || !_profilePopup->IsMyProfile())
        return;
    // Of two rewards collected in quick succession, the later one decides where the list goes.
    StopRoutine(_moving);
    _moving = StartRoutine(MoveOn(data.arrIndex));
}

// The stamp is seen first.
Routine ProfilePageAchievement::MoveOn(int arrIndex)
{
    co_await Seconds { kStampSeconds };
    const AchievementSystem& achievements = *AchievementSystem::Instance();
    // The search starts behind the finished row. After the last of 30 rows, (29 + 1) % 30 starts
    // it again at row 0.
    if (const auto* const next = achievements.GetNextClaimable((arrIndex + 1) % achievements.count()))
        MoveSlotBySortedArrIndex(next->arrIndex, true);
}

float ProfilePageAchievement::HeightOf(int rows) const
{
    float height = 0;
    // A category and two achievements take 112 + 90 + 90 = 292, and three times the gap.
    for (int i = 0; i < rows; ++i)
        height += HandleQueryBounds(i).Size().Y + _wrapContents->gap;
    return height;
}

// The last row stops at the lower edge.
void ProfilePageAchievement::MoveSlotBySortedArrIndex(int arrIndex, bool withSpring)
{
    const Vector4 view = _wrapContents->panel()->BaseClipRegion();
    // The distance from the top of the list to the lower edge of the view; the clip region gives
    // its centre and its full height, hence the half.
    const float room = _wrapContents->Object().LocalPosition().Y - (view.Y - view.W / 2);
    // With rows of 2000 in all and room for 500, the list moves up by 1500 at most. A list shorter
    // than the room does not move.
    const float most = std::max(HeightOf(AchievementSystem::Instance()->count()) - room, 0.0f);
    const float above = std::min(HeightOf(arrIndex), most);
    if (withSpring)
        ScrollSpring::Begin(*_wrapContents->scroll(), { 0, above, 0 }, kSpring);
    else
        _wrapContents->scroll()->MoveTo({ 0, above, 0 });
}

void ProfilePageAchievement::OnOpenMyPage()
{
    UIManager::Instance()->OpenPopupCurrentTable(MyProfile(ProfilePage::Achievement));
    UIManager::Instance()->PlayClickSFX();
}
