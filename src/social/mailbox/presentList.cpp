/*
 * Lists the presents that MailBoxManager holds. Showing the page asks for missing ones and draws
 * those already there; the manager's event draws the list again. OnFrame looks after the note
 * separately, since the state of loading can change while the list stays the same.
 */
#include "social/mailbox/presentList.h"

#include "client/ListNote.h"
#include "engine/core/SceneObject.h"
#include "engine/view/RowList.h"
#include "engine/view/ScrollArea.h"
#include "social/MailBoxManager.h"
#include "social/mailbox/presentUser.h"

void presentList::OnCreated()
{
    _presentScrollview = FindPart<ScrollArea>("presentlist");
    _presentListWrapContent = FindPart<RowList>("presentlist/startPos");
    _explainObject = FindPart<ListNote>("explain");
    _presentListWrapContent->FillRow.Add(this, &presentList::OnUpdatePresentSlot);
    MailBoxManager::Instance()->onUpdatePresents.Add(this, &presentList::SetPresentList);
}

void presentList::OnShown()
{
    MailBoxManager::Instance()->LoadMissingPresents();
    SetPresentList();
}

void presentList::OnFrame()
{
    const MailBoxManager& mail = *MailBoxManager::Instance();
    _explainObject->Show(mail.presents().empty(), mail.presentsLoad());
}

void presentList::SetPresentList()
{
    // A hidden page ignores the event, since OnShown fills the list anyway.
    if (!IsActiveAndEnabled())
        return;
    const int count = int(MailBoxManager::Instance()->presents().size());
    // The last index counts too, so 4 presents give 0 to 3, and none gives 0 to -1.
    _presentListWrapContent->SetRange(0, count - 1);
    _presentScrollview->StopSpring();
    _presentScrollview->GoToStart();
    _presentListWrapContent->Refill();
}

void presentList::OnUpdatePresentSlot(SceneObject& row, int, int index)
{
    row.GetComponent<presentUser>()->setUserInfo(MailBoxManager::Instance()->presents()[size_t(index)], index);
}
