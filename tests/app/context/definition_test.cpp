/*
 * Checks that definitions loaded from files are told apart by their number and that version texts
 * become integers. One test registers a class, loads it through the assets and sorts the objects
 * in a set; the other goes through GameVersion.
 */
#include <gmock/gmock.h>

#include <set>

#include "app/assets/asset_loading_service.h"
#include "app/context/definition.h"
#include "app/core_services.h"
#include "engine/application.h"
#include "engine/scenes.h"
#include "engine/test_assets.h"

namespace quintara::app {
namespace {

using testing::ElementsAre;

class DefinitionTest : public testing::Test {
protected:
    StoringWorld world;
};

class NumberedDefinition : public ADefinition {
public:
    static void Describe(engine::Description<NumberedDefinition>& d) { d.Base<ADefinition>(); }
};

TEST_F(DefinitionTest, DefinitionsAreKnownByTheirNumber) {
    engine::Classes::Register<NumberedDefinition>();
    TestAssets files;
    std::set<const ADefinition*, ById> sorted;
    for (const std::string id : {"12", "3", "12"}) {
        // The set's size numbers the files 0, 1 and 2. The third holds 12 again in an object of
        // its own, which the set then drops.
        const std::string path = "definition" + std::to_string(sorted.size());
        files.Write(path + ".json", R"({"type": "NumberedDefinition", "id": )" + id + "}");
        sorted.insert(&engine::The<engine::Assets>().Load<NumberedDefinition>(path));
    }
    sorted.insert(&engine::The<engine::Assets>().Create<NumberedDefinition>());
    std::vector<int> ids;
    for (const auto* definition : sorted) ids.push_back(definition->Id());
    EXPECT_THAT(ids, ElementsAre(-1, 3, 12));
}

TEST_F(DefinitionTest, VersionsBecomeNumbers) {
    // The digits are joined across the dots, so 1.10.0 gives 1100; a letter or an empty text gives
    // 1.
    const std::pair<const char*, int> cases[] = {{"1.2.3", 123}, {"1.10.0", 1100}, {"1.2a", 1}, {"", 1}};
    for (const auto& [version, number] : cases) EXPECT_EQ(GameVersion::ConvertToNumeric(version), number);
    engine::The<engine::Application>().SetVersion("2.0.1");
    EXPECT_EQ(GameVersion::PhotonVersion(), "2.0.1_live");
}

}
}
