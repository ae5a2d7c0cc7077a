/*
 * Checks that MakeDeviceId depends on both the machine and the user, except for a few user numbers
 * that share one fixed id.
 */
#include "engine/platform/Device.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

TEST(DeviceTest, UsersOfOneMachineHaveAnAccountEachAndTheFirstKeepsHis) {
    const std::string machine = "0123456789abcdef0123456789abcdef", first = "343ac48d3ec19a948ce7377a80bfcebc";
    for (const unsigned user : {0U, 33U, 999U, 1000U}) EXPECT_EQ(MakeDeviceId(machine, user), first) << user;
    std::set<std::string> ids{first};
    // insert reports false for a repeat, so each of these must differ from the shared id and from
    // one another.
    for (const unsigned user : {1001U, 1002U, 65534U, 1234567890U})
        EXPECT_TRUE(ids.insert(MakeDeviceId(machine, user)).second) << user;
    EXPECT_NE(MakeDeviceId("another machine", 1001), MakeDeviceId(machine, 1001));
}
