/*
 * Checks how game options are written, read and repaired. GameOptionsService loads the JSON text
 * under its key when constructed and writes it back when an option is set; KeyValueStorage turns
 * texts into typed values. The tests look at the stored text through the world, and one builds a
 * second service to see that it can be read again.
 */
#include <gmock/gmock.h>

#include "app/core_services.h"
#include "app/services/game_options_service.h"
#include "core/logging/log_manager.h"
#include "startup/log_settings.h"

namespace quintara::app {
namespace {

constexpr const char* key = "gameOptions";

class GameOptionsTest : public testing::Test {
protected:
    std::string LoadAndGiveStored(std::string_view text) {
        world.Store(key, text);
        GameOptionsService options(key);
        return world.Stored(key);
    }

    StoringWorld world;
};

TEST_F(GameOptionsTest, KeepsItsValuesAndTheirOrder) {
    const engine::DateTime moment = engine::DateTime::FromParts(2026, 5, 4, 3, 2, 1);
    {
        GameOptionsService options(key);
        EXPECT_EQ(world.Stored(key), "") << "nothing to store yet";
        options.SetOption("langID_v2", "de");
        options.SetOption("vibration", false);
        options.SetOption("vol_All", 0.1f);
        options.SetOption("userLogLevel", -2);
        options.SetOption("lastClanMessageRead", moment);
        // Setting a key again replaces its value in place, so langID_v2 stays first in the list.
        options.SetOption("langID_v2", std::string("en \"UK\""));
    }
    const GameOptionsService options(key);
    // The moment is stored as its ticks, 639134605210000000, with bit 62 set as well, which gives
    // 5250820623637387904.
    EXPECT_EQ(world.Stored(key), R"({"options":[{"Key":"langID_v2","Value":"en \"UK\""},)"
                                 R"({"Key":"vibration","Value":"False"},{"Key":"vol_All","Value":"0.1"},)"
                                 R"({"Key":"userLogLevel","Value":"-2"},)"
                                 R"({"Key":"lastClanMessageRead","Value":"5250820623637387904"},)"
                                 R"({"Key":"qualityLevel","Value":"False"}]})")
        << "the last one came with loading";
    EXPECT_EQ(options.GetOption("langID_v2", ""), "en \"UK\"");
    EXPECT_EQ(options.GetOption("vibration", true), false);
    EXPECT_EQ(options.GetOption("vol_All", 1.0f), 0.1f);
    EXPECT_EQ(options.GetOption("userLogLevel", 1), -2);
    EXPECT_EQ(options.GetOption("lastClanMessageRead", engine::DateTime()), moment);
    EXPECT_EQ(options.GetOption("missing", 5), 5);
}

TEST_F(GameOptionsTest, ReadsWhatOlderVersionsAndOtherRegionsWrote) {
    KeyValueStorage storage;
    // The type of defaultValue decides how the text is read, and the default comes back when that
    // fails: 12.5 is no int and 99999999999 is too large for one, so both give 7.
    const auto read = [&](std::string_view text, auto defaultValue) {
        storage.SetValue("a", text);
        return storage.GetValue("a", defaultValue);
    };
    EXPECT_EQ(read(" false ", true), false);
    EXPECT_EQ(read("yes", true), true);
    EXPECT_EQ(read(" 12 ", 7), 12);
    EXPECT_EQ(read("12.5", 7), 7);
    EXPECT_EQ(read("99999999999", 7), 7);
    EXPECT_EQ(read("", 7), 7);
    // A single comma counts as the decimal point, but a comma together with a point is refused.
    EXPECT_EQ(read("0,5", 1.0f), 0.5f);
    EXPECT_EQ(read("1E-05", 1.0f), 1e-05f);
    EXPECT_EQ(read("1,000.5", 1.0f), 1.0f);
    EXPECT_EQ(read("NaN", 1.0f), 1.0f);
    const auto utc = std::to_string(600'000'000'000'000'000 | std::int64_t{1} << 62);
    EXPECT_EQ(read(utc, engine::DateTime()).Ticks(), 600'000'000'000'000'000);
}

TEST_F(GameOptionsTest, TurnsTheOldFrameRateIntoAQualityOnce) {
    EXPECT_EQ(LoadAndGiveStored(R"({"options":[{"Key":"frameRate","Value":"60"}]})"),
              R"({"options":[{"Key":"qualityLevel","Value":"True"}]})");
    // The space after the colon would vanish if the service wrote the text anew, so equality shows
    // that nothing was written.
    constexpr auto both = R"({"options": [{"Key":"qualityLevel","Value":"True"},{"Key":"frameRate","Value":"30"}]})";
    EXPECT_EQ(LoadAndGiveStored(both), both) << "left alone";
}

TEST_F(GameOptionsTest, StartsAnewWhenTheStoredTextIsDamaged) {
    for (const std::string damaged : {R"({"options":[{"Key":"vib)", "[]", R"({"options":[{"Key":5}]})"}) {
        world.Store(key, damaged);
        GameOptionsService options(key);
        // The unreadable text is kept under a second key before a new option overwrites the first.
        EXPECT_EQ(world.Stored("gameOptions_damaged"), damaged);
        options.SetOption("vibration", true);
        EXPECT_EQ(world.Stored(key), R"({"options":[{"Key":"vibration","Value":"True"}]})");
    }
}

TEST_F(GameOptionsTest, KeepsRecords) {
    GameOptionsService options(key);
    options.SetJsonOption("list", std::vector<int>{1, 2});
    // Stored as plain text, this is broken JSON, so reading it as a list gives the default.
    options.SetOption("broken", "[1,");
    EXPECT_EQ(options.GetJsonOption("list", std::vector<int>()), (std::vector<int>{1, 2}));
    EXPECT_EQ(options.GetJsonOption("broken", std::vector<int>{3}), std::vector<int>{3});
    EXPECT_EQ(options.GetJsonOption("missing", std::vector<int>{4}), std::vector<int>{4});
}

TEST_F(GameOptionsTest, TakeOverANewLogLevel) {
    using core::EBrendixLogType;
    const auto options = BindService(std::make_shared<GameOptionsService>(key));
    startup::SetUserLogLevel(core::LogManager::DefaultLogLevel);
    EXPECT_FALSE(options->HasOption("userLogLevel")) << "it is no new one";
    startup::SetUserLogLevel(EBrendixLogType::Warning);
    EXPECT_EQ(options->GetOption("userLogLevel", 0), 2);
    // The default is left out only while nothing is stored. Here it must replace the 2, or the
    // stored level would still be Warning.
    startup::SetUserLogLevel(core::LogManager::DefaultLogLevel);
    EXPECT_EQ(options->GetOption("userLogLevel", 0), 1);
}

}
}
