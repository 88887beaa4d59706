#pragma once
#include <map>
#include <optional>

#include "data/user/IUserData.h"

class DeletedLoginData;
class TutorialData;

// The saved login of each kind of account: "Guest", "Pelnar", "Facebook". Access keys are never logged. What can't be
// stored holds for this run: without it the next login would make the player a new guest.
class LastLoginData : public IUserData {
public:
    struct Login {
        std::string UniqueId, AccessKey;
    };

    LastLoginData(kuvbase::GameDB& userDB, DeletedLoginData& deletedLoginData, TutorialData& tutorialData)
        : IUserData(userDB, "last_user_login", 1)
        , _deletedLoginData(deletedLoginData)
        , _tutorialData(tutorialData)
    {
    }
    void Init() override;
    void MigrateData(uint32_t, uint32_t, const std::string&, const std::string&) override;

    std::optional<Login> GetData(const std::string& loginType) const;
    void SetLastLogin(const std::string& loginType, const std::string& uniqueId, const std::string& accessKey);
    // The login goes to the archive, and the player's tutorial marks go with it.
    void DeleteData(const std::string& loginType);
    // A guest has been linked to an account. The same player keeps his tutorial marks.
    void ChangeGuestUserType(const std::string& guestUserType, const std::string& afterLoginType,
        const std::string& uniqueId, const std::string& accessKey);
    void Clear();

private:
    void StoreAll() override;
    // In the file.
    void Archive(const std::string& loginType, const Login& login, bool withMarks);
    void Save(const std::string& loginType, const Login& login);
    // In memory.
    void Remember(const std::string& loginType, const Login& login);

    std::map<std::string, Login> _dataTable; // by login type
    DeletedLoginData& _deletedLoginData;
    TutorialData& _tutorialData;
};
