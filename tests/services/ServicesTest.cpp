/*
 * Starts Services on temporary folders: a second start on a folder already served returns false
 * and gives the first one's port, while another folder on that taken port throws.
 */
#include "services/Services.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "tests/harness/TempFolder.h"

using services::Services;

TEST(Services, OneFolderIsServedOnceAndATakenPortIsToldApart) {
    const TempFolder one, other;
    Services first({.folder = one, .webPort = 0});
    ASSERT_TRUE(first.Start());
    Services second({.folder = one, .webPort = 0});
    EXPECT_FALSE(second.Start());
    EXPECT_EQ(second.WebPort(), first.WebPort());
    Services third({.folder = other, .webPort = first.WebPort()});
    EXPECT_THROW(third.Start(), std::runtime_error);
}
