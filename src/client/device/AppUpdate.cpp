/*
 * Offers the player a new version: AskForUpdate opens a yes/no question, and a yes leads to
 * OpenStorePage, which opens the address from the global data table in the browser.
 */
#include "client/device/AppUpdate.h"

#include "data/GameScript.h"
#include "data/GlobalDataTableScript.h"
#include "data/texts/TextId.h"
#include "engine/device/Desktop.h"
#include "ui/UIManager.h"
#include "ui/popup/data/AppUpdatePopupData.h"

void OpenStorePage()
{
    Desktop::Get().OpenInBrowser(GameScript::globalData->GetData("APP_DOWNLOAD_URL_API").value_or(""));
}

void AskForUpdate()
{
    const auto onAnswer = [](bool isYes) {
        if (isYes)
            OpenStorePage();
    };
    UIManager::Instance()->OpenPopupCurrentTable(
        AppUpdatePopupData { AppUpdatePopupData::Type::YesNo, Text(TextId::NewVersionNeeded), false, onAnswer });
}
