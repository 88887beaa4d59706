// Writes the game's database from content/tables and content/texts.
//
//   tables content clientscript.bytes --set LOGIN_SERV_IP=127.0.0.1 --set LOGIN_SERV_PORT=4100
#include <iostream>

#include "engine/files/Files.h"
#include "tools/tables/Settings.h"
#include "tools/tables/TableWriter.h"

int main(int count, char** arguments)
{
    const auto settings = ReadSettings(count - 3, arguments + 3);
    if (count < 3 || !settings) {
        std::cerr << "tables CONTENT FILE [--set CODE=VALUE]...\n";
        return 2;
    }
    try {
        Files::ReplaceFile(arguments[2], AsBytes(WriteTables(arguments[1], *settings)));
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
