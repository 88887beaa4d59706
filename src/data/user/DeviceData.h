#pragma once
#include "data/user/CodeValueData.h"

// Values that belong to the device, not to a player: "PushDeviceToken".
class DeviceData : public CodeValueData {
public:
    explicit DeviceData(kuvbase::GameDB& userDB)
        : CodeValueData(userDB, "user_device", "DeviceData", "Device")
    {
    }
};
