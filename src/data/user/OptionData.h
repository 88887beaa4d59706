#pragma once
#include "data/user/CodeValueData.h"

// The stored options; Option reads them with their defaults.
class OptionData : public CodeValueData {
public:
    explicit OptionData(kuvbase::GameDB& userDB)
        : CodeValueData(userDB, "user_option", "OptionData", "Option")
    {
    }
};
