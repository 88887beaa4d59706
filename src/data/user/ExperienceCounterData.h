#pragma once
#include "data/user/IUserData.h"

// Registered like a table, but stores nothing: none is ever made for it.
class ExperienceCounterData : public IUserData {
public:
    explicit ExperienceCounterData(kuvbase::GameDB& userDB)
        : IUserData(userDB, "experience_counter", 1)
    {
    }
    void Init() override { }
    void MigrateData(uint32_t, uint32_t, const std::string&, const std::string&) override { }
};
