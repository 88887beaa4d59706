#include "engine/device/AppInfo.h"

const std::string_view AppInfo::Version = APP_VERSION;
const std::string_view AppInfo::PackageId = APP_PACKAGE_ID;
