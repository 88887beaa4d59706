#include "ui/popup/EventPopupQueue.h"
#include "tests/ui/PopupTest.h"
#include "ui/popup/AppUpdatePopup.h"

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
    queue.Reserve(PopupType::MsgOk);
    queue.Reserve(PopupType::HandTre2); // can't be opened
    queue.Reserve(PopupType::MsgYesNo);
    Step(1);
    EXPECT_EQ(ShownType(), PopupType::None);

    Open(PopupType::TopMsgYesNo); // the player's own
    bool isTutorial = true;
    queue.isTutorialInProgress = [&] { return isTutorial; };
    queue.StartToOpen();
    CloseShown();
    EXPECT_EQ(ShownType(), PopupType::None);
    isTutorial = false;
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
    queue.Reserve(PopupType::MsgOk);
    queue.Reserve(PopupType::MsgYesNo);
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
    const AppUpdatePopup::Data managed { AppUpdatePopup::Type::OkOnly, "New!", true };
    Open(PopupType::AppUpdate, managed)->Close();
    Step(0.5f);
    queue.StartToOpen();
    queue.Reserve(PopupType::AppUpdate, managed); // too soon after the first
    queue.Reserve(PopupType::MsgOk);
    Step(0.5f);
    EXPECT_EQ(ShownType(), PopupType::MsgOk);
}
