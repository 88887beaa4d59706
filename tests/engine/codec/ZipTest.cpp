/*
 * Checks the zip reader with archives from Python and the writer with Python as the reader. The
 * reader's other tests are about limits and damage: it may refuse an archive with an exception,
 * but must not unpack more than allowed or crash. The fixed archives are kept as Base64, and
 * ReadAll turns one into a single text that is easy to compare.
 */
#include <cstdio>
#include <gtest/gtest.h>

#include "engine/codec/Base64.h"
#include "engine/codec/ZipReader.h"
#include "engine/codec/ZipWriter.h"

namespace {
// Archives written by Python's zipfile.
constexpr const char* kTwoEntries =
    "UEsDBBQAAAAIAH1wZVgBgv56CwAAAB4AAAABAAAAYUvLLCouUUjDQQIAUEsDBBQAAAAAAH1wZVgL+UNWBgAAAAYAAAADAAAAYi9jc3RvcmVkUEsB"
    "AhQDFAAAAAgAfXBlWAGC/noLAAAAHgAAAAEAAAAAAAAAAAAAAIABAAAAAGFQSwECFAMUAAAAAAB9cGVYC/lDVgYAAAAGAAAAAwAAAAAAAAAAAAAA"
    "gAEqAAAAYi9jUEsFBgAAAAACAAIAYAAAAFEAAAAJAGEgY29tbWVudA==";
constexpr const char* kSizesAfterTheData =
    "UEsDBBQACAAIAH1wZVgAAAAAAAAAAAAAAAAAAAAAKy4pSk3MTU1RKMbNAABQSwcIEmgiUg4AAAAkAAAAUEsBAhQDFAAIAAgAfXBlWBJoIlIOAAAA"
    "JAAAAAAAAAAAAAAAAAAAAIABAAAAAFBLBQYAAAAAAQABAC4AAAA8AAAAAAA=";
constexpr const char* kWideSizes =
    "UEsDBC0AAAAIAH1wZVgdBkqg//////////8AABQAAQAQABQAAAAAAAAACQAAAAAAAAArz0xJVShHJQBQSwECLQMtAAAACAB9cGVYHQZKoP//////"
    "////AAAUAAAAAAAAAAAAgAEAAAAAAQAQABQAAAAAAAAACQAAAAAAAABQSwUGAAAAAAEAAQBCAAAAOwAAAAAA";

std::string ReadAll(ByteView archive)
{
    const ZipReader reader(archive);
    std::string text;
    // Gives "name=content;" for each entry, so an entry with an empty name begins with "=". The
    // 100 is the most that an entry may unpack to.
    for (const ZipReader::Entry& entry : reader.Entries())
        text += entry.Name + "=" + std::string(AsText(reader.Read(entry, 100))) + ";";
    return text;
}
} // namespace

TEST(ZipReaderTest, ReadsOtherWritersArchives)
{
    EXPECT_EQ(ReadAll(FromBase64(kTwoEntries)), "a=first first first first first ;b/c=stored;");
    EXPECT_EQ(ReadAll(FromBase64(kSizesAfterTheData)), "=streamed streamed streamed streamed ;");
    EXPECT_EQ(ReadAll(FromBase64(kWideSizes)), "=wide wide wide wide ;");
}

TEST(ZipReaderTest, KeepsToTheLimit)
{
    ZipWriter writer;
    writer.Add("", Bytes(100'000));
    Bytes archive = writer.Finish();
    const ZipReader honest(archive);
    EXPECT_EQ(honest.Read(honest.Entries()[0], 100'000).size(), 100'000u);
    // The limit is inclusive: 100,000 bytes pass at 100,000 and fail at 99,999.
    EXPECT_THROW(honest.Read(honest.Entries()[0], 99'999), std::length_error);

    // Says that it has 16 bytes.
    const size_t size = archive.size() - 22 - 46 + 24;
    // Counted from the end: 22 bytes of end record, then the 46-byte directory header of the
    // nameless entry, whose size field starts at 24. It is little-endian, and 100,000 is A0 86 01
    // 00, so with three bytes changed it reads 16.
    archive[size] = 16;
    archive[size + 1] = archive[size + 2] = 0;
    const ZipReader liar(archive);
    ASSERT_EQ(liar.Entries()[0].Size, 16u);
    // The stated 16 bytes would fit the limit, so the refusal has to come from what is really
    // unpacked.
    EXPECT_THROW(liar.Read(liar.Entries()[0], 99'999), std::length_error);
}

TEST(ZipReaderTest, SurvivesDamage)
{
    // Whatever is cut off or changed, the worst is an exception.
    const Bytes whole = FromBase64(kTwoEntries);
    // A cut within the comment leaves all the entries readable, so those lengths are not expected
    // to throw.
    constexpr size_t kComment = 9; // not missed
    for (size_t length = 0; length < whole.size() - kComment; ++length) {
        const Bytes cut(whole.begin(), whole.begin() + length);
        EXPECT_THROW(ReadAll(cut), std::runtime_error);
    }
    for (size_t i = 0; i < whole.size(); ++i) {
        for (const uint8_t value : { 0x00, 0x7F, 0xFF }) {
            Bytes changed = whole;
            changed[i] = value;
            // A changed byte may go unnoticed, for example when it had that value before, so no
            // exception is demanded.
            try {
                ReadAll(changed);
            } catch (const std::exception&) {
            }
        }
    }
}

TEST(ZipWriterTest, OtherReadersReadIt)
{
    ZipWriter writer(3);
    writer.Add("", AsBytes("a packet's body, a packet's body"), LocalDateTime(2024, 3, 5, 14, 3, 58));
    // Without a time the entry gets 1 January 1980, the earliest date that the format can hold.
    writer.Add("Log/한글.txt", {});
    const std::string archive = ToBase64(writer.Finish());

    // The first entry's size is also read where some receivers look for it: in front of the data.
    const std::string command = "python3 -c \"import base64, io, struct, zipfile\n"
                                "data = base64.b64decode('"
        + archive
        + "')\n"
          "archive = zipfile.ZipFile(io.BytesIO(data))\n"
          "print(archive.testzip(), struct.unpack_from('<I', data, 22)[0])\n"
          "for entry in archive.infolist():\n"
          "    print(ascii(entry.filename), entry.date_time, entry.compress_type, archive.read(entry))\n\"";
    FILE* python = popen(command.c_str(), "r");
    ASSERT_TRUE(python);
    std::string output(1000, '\0');
    // Shortened to what was read, or the zero bytes left over would spoil the comparison.
    output.resize(fread(output.data(), 1, output.size(), python));
    // Waits for Python to end. An exception in the script would give a status other than 0.
    EXPECT_EQ(pclose(python), 0);
    // "None" says that no entry failed its checksum. The 32 is the length of the first text, found
    // at offset 22 of the local header.
    EXPECT_EQ(output,
        "None 32\n"
        "'' (2024, 3, 5, 14, 3, 58) 8 b\"a packet's body, a packet's body\"\n"
        "'Log/\\ud55c\\uae00.txt' (1980, 1, 1, 0, 0, 0) 8 b''\n");
}
