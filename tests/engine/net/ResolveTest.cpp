/*
 * Resolves a dotted address, a local name and a name that cannot exist, with a promise turning the
 * callback into a blocking call.
 */
#include "engine/net/Resolve.h"

#include <future>
#include <gtest/gtest.h>

static ResolvedHost Find(const std::string& host)
{
    std::promise<ResolvedHost> found;
    Resolve(host, [&found](const ResolvedHost& one) { found.set_value(one); });
    return found.get_future().get();
}

TEST(Resolve, DottedAddressesNamesAndFailures)
{
    // The first part is the highest byte: 0xC0 is 192, 0x14 is 20.
    EXPECT_EQ(Find("192.168.1.20").Address, 0xC0A80114u);
    EXPECT_EQ(Find("localhost").Address, 0x7F000001u);

    const ResolvedHost unknown = Find("no-such-host.invalid");
    EXPECT_FALSE(unknown.Address);
    EXPECT_FALSE(unknown.Error.empty());
}
