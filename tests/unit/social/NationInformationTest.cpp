#include "social/NationInformationView.h"

#include <gtest/gtest.h>

namespace {

// Texts 10181 and 19143 stand for the zeros that are left out.
TEST(NationInformation, shortensFundsAboveAMillion)
{
    const std::pair<double, const char*> cases[] = {{0, "0"}, {42000, "42000"}, {1000000, "1000000"}, {1000001, "100"},
        {1235000, "124"}, {100000001, "10000"}, {3e9, "300000"}};
    for (const auto& [funds, shown] : cases)
        EXPECT_EQ(NationInformationView::getNumberText(funds), shown);
}

}
