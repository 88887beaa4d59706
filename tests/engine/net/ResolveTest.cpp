#include "engine/net/Resolve.h"
#include <gtest/gtest.h>

TEST(Resolve, DottedAddressesNamesAndFailures)
{
    EXPECT_EQ(Resolve("192.168.1.20", std::chrono::milliseconds(0)).Address, 0xC0A80114u); // without look-up
    EXPECT_EQ(Resolve("localhost").Address, 0x7F000001u);

    const ResolvedHost unknown = Resolve("no-such-host.invalid");
    EXPECT_FALSE(unknown.Address);
    EXPECT_FALSE(unknown.Error.empty());
}
