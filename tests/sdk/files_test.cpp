/*
 * Runs the same writes, reads and listings with two settings of the data folder and expects the
 * same answers, then tries a path where nothing can be written.
 */
#include "sdk/files.h"

#include "backend/devices.h"
#include "engine/test_world.h"

namespace quintara::sdk {
namespace {

TEST(StandInFiles, WorkAlikeInAFolderAndInMemory) {
    const ScratchFolder folder;
    for (const std::string& dataFolder : {folder.path.string(), std::string()}) {
        TestWorld world;
        engine::The<engine::Application>().SetDataFolder(dataFolder);
        auto& files = engine::The<Files>();
        EXPECT_EQ(files.Read("b-1"), std::nullopt);
        // Writing "b-1" twice must leave one entry, and the names come unsorted because the
        // listing has to sort them.
        for (const char* name : {"b-2", "a", "b-1", "b-1"}) EXPECT_TRUE(files.Write(name, name));
        EXPECT_EQ(files.Read("b-1"), "b-1");
        EXPECT_THAT(files.List("b-"), testing::ElementsAre("b-1", "b-2"));

        // This line fills the log, so appending "1" drops it, and "2" then joins the "1".
        files.AppendLine("log", std::string(1024 * 1024, 'x'));
        files.AppendLine("log", "1");
        files.AppendLine("log", "2");
        EXPECT_EQ(files.Read("log"), "1\n2\n") << "a full log starts anew";
    }
    using std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(folder.path / "a").permissions(), perms::owner_read | perms::owner_write);
}

TEST(StandInFiles, SayWhenTheyCannotWrite) {
    TestWorld world;
    // /dev/null is not a directory, so nothing can be created below it.
    engine::The<engine::Application>().SetDataFolder("/dev/null/nowhere");
    EXPECT_FALSE(engine::The<Files>().Write("a", "text"));
    EXPECT_THAT(engine::The<Files>().List(""), testing::IsEmpty());
}

}
}
