#include "core/InitController.h"

#include "core/DataModel.h"
#include "engine/data/Json.h"
#include "unit/core/QuietStage.h"

#include <gtest/gtest.h>

TEST(StartData, PutsNobodyIntoAGuildWhoHasNone)
{
    const QuietStage stage;
    const std::pair<const char*, bool> cases[]
        = {{"null", false}, {"false", false}, {"0", false}, {R"("")", false}, {R"({"id": 3})", true}};
    for (const auto& [family, hasGuild] : cases) {
        DataModel::reset();
        const std::string reply = R"({"user": {"id": 9}, "role_task_list": {}, "family": )" + std::string(family) + "}";
        ASSERT_TRUE(applyStartData(*parseJson(reply)));
        EXPECT_EQ(DataModel::familyObject.get() != nullptr, hasGuild) << family;
    }
    DataModel::reset();
    DataModel::gameUserObject = nullptr;
    DataModel::userObject = nullptr;
}
