// What tools/read-log builds and runs.
#include <cstdio>

#include "base/text/DESCrypt.h"
#include "engine/basics/Text.h"
#include "engine/files/Files.h"

int main(int count, char** arguments)
{
    try {
        const Bytes file = Files::ReadAll(count == 2 ? arguments[1] : "");
        Kuv::Common::DESCrypt cipher;
        cipher.SetKey(AsBytes(GLOBAL_KEY));
        for (const std::string_view line : SplitDroppingEmpty(AsText(file), "\n")) {
            // When Decrypt throws, nothing is assigned, so a line that fails is printed as it
            // stands, and the lines after it are still read.
            std::string plain(line);
            try {
                plain = cipher.Decrypt(line);
            } catch (const std::exception&) {
                // Cut off by a full disk, or never enciphered.
            }
            // Through uint8_t, as a signed char below zero would count as a control byte: bytes
            // from 0x80 up, as in UTF-8, stay.
            std::erase_if(plain, [](char letter) { return uint8_t(letter) < ' ' && letter != '\n' && letter != '\t'; });
            printf("%s\n", plain.c_str());
        }
        return 0;
    } catch (const std::exception& error) {
        fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
