/*
 * Puts the copied text on the desktop's clipboard.
 */
#include "base/plugin/FakePluginInterface.h"

#include "engine/device/Desktop.h"

void FakePluginInterface::CopyStringToClipboard(const std::string& copyStr) { Desktop::Get().SetClipboard(copyStr); }
