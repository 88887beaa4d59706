// Makes the files of a content server from packed content.
//
//   publish build/content FOLDER --set LOGIN_SERV_IP=203.0.113.7 --set LOGIN_SERV_PORT=4100
//
// With settings the database is written anew from the readable tables in content/.
#include <iostream>

#include "tools/publish/Publish.h"
#include "tools/tables/Settings.h"
#include "tools/tables/TableWriter.h"

int main(int count, char** arguments)
{
    const auto settings = ReadSettings(count - 3, arguments + 3);
    if (count < 3 || !settings) {
        std::cerr << "publish PACKED FOLDER [--set CODE=VALUE]...\n";
        return 2;
    }
    try {
        const std::string script = settings->empty() ? "" : WriteTables("content", *settings);
        PublishContent({ .Packed = arguments[1], .Folder = arguments[2], .Key = GLOBAL_KEY, .Script = script });
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
