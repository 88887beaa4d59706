#pragma once
#include <string>
#include <string_view>

#include "engine/codec/JsonValue.h"
#include "engine/files/AppFolders.h"

// What one running client is given from outside: nothing else reads the command line or the environment, so that
// several clients run side by side. As it is made, nothing of the machine is touched, which is what tests want.
class HostSetup {
public:
    HostSetup();
    ~HostSetup();
    HostSetup(const HostSetup&) = delete;
    // That of the running client.
    static HostSetup& Get();

    AppFolders Folders;
    std::string Server; // as "http://127.0.0.1:4180"; stands in for the content server, the maker's pages and the store
    std::string Locale; // as "ko_KR"; empty when the machine has none
    std::string ExtraCertificate; // a PEM file, for a test server
    std::string StartLink; // the address with which the system started the client
    JsonValue Scripts; // what the stand-ins answer; each reads its own member: "host", "social", "ads"
    bool IsForDeveloper = false; // the log is seen
    bool IsIsolated = true; // dialogs, browser, clipboard and network of the machine are left alone

    // An option of the command line; false when it is none of these. Throws when the value makes no sense.
    bool SetOption(std::string_view name, const std::string& value);
    static constexpr char kOptions[] = R"(  --data FOLDER          where the client keeps its files
  --shipped FOLDER       the content that came with it
  --server ADDRESS       stands in for all web servers that the client knows by itself
  --locale NAME          such as ko_KR
  --time "DATE TIME"     the clock stands still at this time (UTC), as "2024-03-05 14:00:00"
  --certificate FILE     a test server's own (PEM)
  --link ADDRESS         what the system would start the client with
  --script FILE          what the stand-ins of store, social network and adverts answer (JSON)
)";

    // For a client that somebody plays: what was not set comes from the machine, whose desktop is used from now on.
    // Throws, with a sentence for him, when the data folder can't be written.
    void UseMachine();
};
