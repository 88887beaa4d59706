/*
 * Puts the crash question to the player; both answers end in OnNo, which clears the stored mark so
 * that TryToReport doesn't ask about this crash again.
 */
#include "client/report/BugReportPopup.h"

#include "client/report/BugReporter.h"
#include "data/texts/TextId.h"
#include "engine/core/ComponentInfo.h"
#include "engine/view/Label.h"
#include "ui/UIManager.h"
#include "ui/popup/PopupManager.h"

void BugReportPopup::Describe(ComponentInfo& info)
{
    IPopup::Describe(info);
    info.Handler("OnYes", &BugReportPopup::OnYes);
    info.Handler("OnNo", &BugReportPopup::OnNo);
}

void BugReportPopup::OnInit()
{
    SetLayer(PopupLayer::Top);
    SetClosable(false); // or the login under way would answer in the player's place
    _uiTitle = FindPart<Label>("title");
    _uiMsg = FindPart<Label>("msg");
}

void BugReportPopup::OnOpen(const BugReportPopupData&)
{
    _uiTitle->SetText(Text(TextId::SorryAboutThat));
    _uiMsg->SetText(Text(TextId::CrashReportQuestion));
}

void BugReportPopup::OnYes()
{
    // The sending goes on as a routine of BugReporter, so the popup closes without waiting for it,
    // and the mark is cleared whether or not the report arrives.
    BugReporter::Instance()->Report("_crash");
    OnNo();
}

void BugReportPopup::OnNo()
{
    BugReporter::SetCrashed(false);
    PopupManager::Instance()->ClosePopup(this);
    UIManager::Instance()->PlayClickSFX();
}
