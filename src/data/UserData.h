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
    // Opens or makes the file in the app's data folder and brings each table to its version. Throws when it can't be
    // had at the moment; then nothing is stored in this run.
    static void Create();
    // From then on nothing is stored any more.
    static void Release();
    // Writes again what couldn't be stored: without his login a new guest would be another one at the next start.
    static void StoreRest();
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
    static std::vector<IUserData*> Tables();
    static void OpenOrRepair(const std::string& path);
    static void Open(const std::string& path);
    static void CreateTables();
    static std::vector<std::string> Columns();
    static void CheckColumns(const std::vector<std::string>& expected);
    static void Repair(const std::string& path);
    static void PutRepairedInPlace(const std::string& path);
    static void TakeOver(const std::string& path);
    static void CopyWithNewFirstPage(const std::string& path, const std::string& copy);
    static void DropSurplusVersions(std::vector<std::string>& foundNames);

    static kuvbase::GameDB _userDB;
};
