// Writes the game's database from content/tables and content/texts.
//
//   tables content clientscript.bytes --set LOGIN_SERV_IP=127.0.0.1 --set LOGIN_SERV_PORT=4100
#include <iostream>

#include "engine/files/Files.h"
#include "tools/tables/TableWriter.h"

int main(int count, char** arguments)
{
    std::map<std::string, std::string> settings;
    for (int i = 3; i + 1 < count; i += 2) {
        const std::string setting = arguments[i + 1];
        const size_t equals = setting.find('=');
        if (arguments[i] != std::string("--set") || equals == setting.npos)
            count = 0;
        else
            settings[setting.substr(0, equals)] = setting.substr(equals + 1);
    }
    if (count < 3 || count % 2 == 0) {
        std::cerr << "tables CONTENT FILE [--set CODE=VALUE]...\n";
        return 2;
    }
    try {
        Files::ReplaceFile(arguments[2], AsBytes(WriteTables(arguments[1], settings)));
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
