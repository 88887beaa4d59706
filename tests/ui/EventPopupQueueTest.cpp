#include "ui/popup/EventPopupQueue.h"

#include "tests/ui/PopupTest.h"
#include "ui/popup/PopupType.h"
#include "ui/popup/data/AppUpdatePopupData.h"
#include "ui/popup/data/MsgOkPopupData.h"
#include "ui/popup/data/MsgYesNoPopupData.h"
#include "ui/screen/SceneLoadingUI.h"

struct NoPopupData { };
template <> PopupType PopupTypeOf<NoPopupData>() { return PopupType::HandTre2; } // has no object file

class EventPopupQueueTest : public PopupTest {
protected:
    IPopup* Shown() const { return manager->GetTopPopup(true); }
    PopupType ShownType() const { return Shown() ? Shown()->popupType() : PopupType::None; }
    void CloseShown()
    {
        ASSERT_TRUE(Shown());
        Shown()->Close();
        Step(0.5f);
    }
    EventPopupQueue& queue = *ui->eventPopupQueue();
};

TEST_F(EventPopupQueueTest, OpensOneAtATimeInTheMainMenu)
{
    queue.Reserve(MsgOkPopupData());
    queue.Reserve(NoPopupData()); // can't be opened
    queue.Reserve(MsgYesNoPopupData());
    Step(1);
    EXPECT_EQ(ShownType(), PopupType::None);

    Open(PopupType::TopMsgYesNo); // the player's own
    bool isTutorial = true;
    queue.isTutorialInProgress = [&] { return isTutorial; };
    queue.StartToOpen();
    CloseShown();
    EXPECT_EQ(ShownType(), PopupType::None);
    isTutorial = false;
    SceneLoadingUI& loading = *ui->sceneLoadingUI();
    loading.StartRoutine(loading.BeginLoad(SceneLoadingUI::kTableJoin));
    Step(1);
    EXPECT_EQ(ShownType(), PopupType::None) << "the menu is about to go";
    loading.StartRoutine(loading.EndLoad(SceneLoadingUI::kTableJoin));
    Step(0.5f);
    EXPECT_EQ(ShownType(), PopupType::MsgOk);
    EXPECT_TRUE(queue.IsInProgress());
    EXPECT_FALSE(queue.IsInQueue(PopupType::MsgOk));
    EXPECT_TRUE(queue.IsInQueue(PopupType::MsgYesNo));
    CloseShown();
    EXPECT_EQ(ShownType(), PopupType::MsgYesNo);
    CloseShown();
    EXPECT_FALSE(queue.IsInProgress());
}

TEST_F(EventPopupQueueTest, LeavingTheMenuKeepsWhatWaits)
{
    queue.StartToOpen();
    queue.Reserve(MsgOkPopupData());
    queue.Reserve(MsgYesNoPopupData());
    Step(0.5f);
    queue.StopToOpen();
    EXPECT_FALSE(queue.IsInProgress());
    CloseShown();
    EXPECT_EQ(ShownType(), PopupType::None);
    queue.StartToOpen();
    Step(0.5f);
    EXPECT_EQ(ShownType(), PopupType::MsgYesNo);
}

TEST_F(EventPopupQueueTest, OneThatClosesItselfDoesNotHoldUpTheRest)
{
    const AppUpdatePopupData managed { AppUpdatePopupData::Type::OkOnly, "New!", true };
    Open(managed)->Close();
    Step(0.5f);
    queue.StartToOpen();
    queue.Reserve(managed); // too soon after the first
    queue.Reserve(MsgOkPopupData());
    Step(0.5f);
    EXPECT_EQ(ShownType(), PopupType::MsgOk);
}
