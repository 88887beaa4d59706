/*
 * Fills the constants from macros that the build has to define as strings.
 */
#include "engine/device/AppInfo.h"

const std::string_view AppInfo::Version = APP_VERSION;
const std::string_view AppInfo::PackageId = APP_PACKAGE_ID;
const std::string_view AppInfo::WebServer = WEB_SERVER;
const std::string_view AppInfo::StoreServer = STORE_SERVER;
