#pragma once
#include "data/user/IUserData.h"

// The archive of logins that were given up. Access keys are never logged.
class DeletedLoginData : public IUserData {
public:
    explicit DeletedLoginData(kuvbase::GameDB& userDB)
        : IUserData(userDB, "deleted_user_login", 1)
    {
    }
    void Init() override { } // nothing reads it back
    void MigrateData(uint32_t, uint32_t, const std::string&, const std::string&) override;

    void Insert(const std::string& loginType, const std::string& uniqueId, const std::string& accessKey);
    // Keeps this many of the newest.
    void DeleteRemainingUpTo(int32_t lastCount);
    void Clear();
};
