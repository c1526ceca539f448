/*
 * Conditions are written as JSON assets, loaded by name and asked for their result, so the tests
 * cover reading the data as well as combining it. Fixed is a condition whose answer comes straight
 * from its file. Both classes have to be registered before loading, because the data names them by
 * their type.
 */
#include "toolbox/routines/condition_definitions.h"

#include <gtest/gtest.h>

#include "engine/test_assets.h"

namespace quintara::toolbox {
namespace {

class Fixed : public ConditionDefinition {
public:
    static void Describe(engine::Description<Fixed>& d) { d.Base<ConditionDefinition>().Field<&Fixed::value>("value"); }
    bool IsFullfilled() const override { return value; }
    bool value = false;
};

TEST(ConditionDefinitions, Combine) {
    engine::Classes::Register<Fixed, CompositeConditionDefinition>();
    struct {
        const char* type;
        std::vector<bool> values;
        bool isFullfilled;
    } cases[] = {
        {"And", {}, true},
        {"And", {true, true}, true},
        {"And", {true, false}, false},
        {"Or", {}, false},
        {"Or", {false, true}, true},
        {"Xor", {}, false},
        {"Xor", {false, true}, true},
        {"Xor", {true, true}, false},
    };
    for (const auto& c : cases) {
        engine::World world;
        const engine::World::Use use(world);
        TestAssets assets;
        std::string conditions;
        for (const bool value : c.values) {
            // The separator goes in front of each condition except the first. Without values the
            // list stays empty, and then And holds while Or and Xor do not.
            conditions += conditions.empty() ? "" : ", ";
            conditions += std::string(R"({"type": "Fixed", "value": )") + (value ? "true}" : "false}");
        }
        assets.Write("unlock.json", R"({"type": "CompositeConditionDefinition", "conditions": [)" + conditions +
                                        "], \"operation\": \"" + c.type + "\"}");
        EXPECT_EQ(engine::The<engine::Assets>().Load<ConditionDefinition>("unlock").IsFullfilled(), c.isFullfilled);
    }
}

TEST(ConditionDefinitions, RefuseAnAbsentOne) {
    engine::Classes::Register<CompositeConditionDefinition>();
    engine::World world;
    const engine::World::Use use(world);
    TestAssets assets;
    assets.Write("unlock.json", R"({"type": "CompositeConditionDefinition", "conditions": [null]})");
    // The null entry is refused while loading, so a composite that was loaded need not meet it
    // when it is evaluated.
    EXPECT_THROW(engine::The<engine::Assets>().LoadAny("unlock"), engine::DataError);
}

}
}
