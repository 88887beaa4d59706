/*
 * Compares the ciphers, the digest and Base64 with fixed results, and checks that damaged input is
 * refused with an exception. Encrypted texts are passed through Base64 where that makes them
 * readable here. Only AesCbcChain carries state from one call to the next; the DES object is used
 * again for separate texts.
 */
#include <gmock/gmock.h>
#include <numeric>

#include "engine/codec/AesCbcChain.h"
#include "engine/codec/Base64.h"
#include "engine/codec/DesCbc.h"
#include "engine/codec/Md5.h"

using testing::ElementsAreArray;

TEST(DesCbcTest, KnownTexts)
{
    // openssl enc -des-cbc -K 3132333435363738 -iv 3132333435363738 -base64
    const std::pair<const char*, const char*> cases[] = {
        { "", "RDHMAmeVSGY=" },
        { "1234567", "Yj0LyLWYlko=" },
        { "12345678", "PXWVqYv/gJ1e7qlmi0f0pQ==" },
        { "Grüße, 한글", "kIJytepEfA8vf7MBdJla0A==" },
    };
    // The one argument serves as both key and starting vector: the openssl line above gives the
    // same eight bytes for -K and -iv.
    const DesCbc des(AsBytes("12345678"));
    for (const auto& [plain, cipher] : cases) {
        // A text that fills its block still gets padding: the eight bytes of "12345678" become
        // sixteen, which are 24 letters in Base64.
        EXPECT_EQ(ToBase64(des.Encrypt(AsBytes(plain))), cipher);
        EXPECT_EQ(AsText(des.Decrypt(FromBase64(cipher))), plain);
    }
}

TEST(DesCbcTest, RefusesWhatIsNoWholeMessage)
{
    const DesCbc des(AsBytes("12345678"));
    EXPECT_THROW(des.Decrypt({}), std::runtime_error);
    EXPECT_THROW(des.Decrypt(AsBytes("1234567")), std::runtime_error);
    // The length is right here, but the last block doesn't end in valid padding.
    EXPECT_THROW(des.Decrypt(AsBytes("12345678")), std::runtime_error);
    EXPECT_THROW(DesCbc(AsBytes("1234567")), std::invalid_argument);
}

TEST(AesCbcChainTest, EachBodyContinuesTheOneBefore)
{
    // openssl enc -aes-128-cbc, the last block given as -iv of the next
    const std::pair<const char*, Bytes> bodies[] = {
        { "first body",
            { 0x10, 0x1f, 0x2b, 0x70, 0x0a, 0x44, 0x34, 0xfa, 0xfe, 0x08, 0x20, 0xa1, 0xfb, 0x27, 0x7c, 0x86 } },
        { "0123456789abcdef",
            { 0x26, 0x24, 0x2b, 0x11, 0xb6, 0x3e, 0x1c, 0x40, 0xfa, 0x11, 0x42, 0xa5, 0x50, 0x21, 0xb0, 0x17, //
                0x4e, 0xca, 0x5c, 0xc7, 0xdf, 0xb5, 0xc2, 0x88, 0xeb, 0xc8, 0x29, 0x17, 0x50, 0x51, 0xef, 0xd7 } },
        { "first body",
            { 0x80, 0xf9, 0x23, 0xe5, 0x87, 0xcf, 0xdd, 0xad, 0xa7, 0x36, 0x49, 0x83, 0xd0, 0x01, 0xca, 0x84 } },
    };
    Bytes key(16), vector(16);
    std::iota(key.begin(), key.end(), 0x00);
    std::iota(vector.begin(), vector.end(), 0xF0);
    // Each direction needs an object of its own, as each remembers the last encrypted block for
    // the next body. That is why "first body" looks different the second time, and why the bodies
    // must be decrypted in the order they were encrypted.
    AesCbcChain out(AesCbcChain::Direction::Encrypt, key, vector);
    AesCbcChain in(AesCbcChain::Direction::Decrypt, key, vector);
    for (const auto& [plain, cipher] : bodies) {
        EXPECT_THAT(out.Run(AsBytes(plain)), ElementsAreArray(cipher));
        EXPECT_EQ(AsText(in.Run(cipher)), plain);
    }
    // Nine bytes are no whole number of 16-byte blocks. An empty body is refused too, since even
    // an empty text is padded to one block.
    EXPECT_THROW(in.Run(AsBytes("cut short")), std::runtime_error);
    EXPECT_THROW(in.Run({}), std::runtime_error);
    EXPECT_THROW(AesCbcChain(AesCbcChain::Direction::Encrypt, key, {}), std::invalid_argument);
}

TEST(Md5Test, KnownDigests)
{
    EXPECT_EQ(Md5({}), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5(AsBytes("message digest")), "f96b697d7cb7938d525a2f31aaf161d0");
}

TEST(Base64Test, ThereAndBack)
{
    const std::pair<const char*, const char*> cases[] = {
        { "", "" },
        { "f", "Zg==" },
        { "fo", "Zm8=" },
        { "foo", "Zm9v" },
        { "foob", "Zm9vYg==" },
        { "\xFB\xFF", "+/8=" },
    };
    for (const auto& [plain, text] : cases) {
        EXPECT_EQ(ToBase64(AsBytes(plain)), text);
        EXPECT_EQ(AsText(FromBase64(text)), plain);
    }
    // Blanks are skipped anywhere, even between the padding signs.
    EXPECT_EQ(AsText(FromBase64(" Zm9v\r\n\tYg = = ")), "foob");
    // Reading is strict: the padding must be there, have the right length and stand at the end.
    // The letters of the URL variant and bytes beyond ASCII are refused.
    for (const char* text : { "Z", "Zg", "Zg=", "Zg===", "Zg==Zg==", "=", "Z===", "Zm9v=", "Z-9v", "Zm9\xC3" })
        EXPECT_THROW(FromBase64(text), std::invalid_argument) << text;
}
