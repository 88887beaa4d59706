#pragma once
#include <memory>
#include <string>
#include <vector>

class DeletedLoginData;
class DeviceData;
class ExperienceCounterData;
class IUserData;
class LastLoginData;
class OptionData;
class TutorialData;
namespace kuvbase {
class GameDB;
}

// Owns user.db, which keeps what belongs to this device across runs. Main thread only.
class UserData {
public:
    // Opens or makes the file in the app's data folder and brings each table to its version.
    static void Create();
    // From then on nothing is stored any more.
    static void Release();
    // What was stored so far survives a loss of power, and damage to the log of later changes. Waits for the disk.
    static void Settle();
    static void DeleteUserData();
    // For bug reports: without the keys that log the player in.
    static void CopyWithoutKeys(const std::string& path);

    // None before Create.
    static std::unique_ptr<OptionData> option;
    static std::unique_ptr<DeviceData> device;
    static std::unique_ptr<TutorialData> tutorial;
    static std::unique_ptr<DeletedLoginData> deletedLoginData;
    static std::unique_ptr<LastLoginData> lastLogin;
    static std::unique_ptr<ExperienceCounterData> expCounter;
    static kuvbase::GameDB& gameDB() { return _userDB; }

private:
    static void Reset();
    static void Open(const std::string& path);
    static void CreateTables(const std::vector<IUserData*>& tables);
    static void Repair(const std::string& path, const std::vector<IUserData*>& tables);
    static void PutRepairedInPlace(const std::string& path);
    static void TakeOver(const std::string& path, const std::vector<IUserData*>& tables);
    static void DropSurplusVersions(const std::vector<IUserData*>& tables, std::vector<std::string>& foundNames);

    static kuvbase::GameDB _userDB;
};
