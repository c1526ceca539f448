/*
 * Runs IsPlayerNameValid over names with right-to-left characters and names made wholly of blank
 * or invisible characters, beside names it has to accept.
 */
#include "player/shared/player_name_helper.h"

#include <gtest/gtest.h>

#include "engine/test_world.h"

namespace quintara::player {
namespace {

TEST(PlayerNameHelper, RefusesScriptsThatWouldBeDrawnInReverse) {
    TestWorld world;
    for (const char* name : {"Łukasz", "Ωμέγα ☺", "Юля – Ann’s"}) {
        EXPECT_TRUE(PlayerNameHelper::IsPlayerNameValid(name)) << name;
    }
    // Right-to-left letters beside Latin ones, or a bare direction mark such as U+200F, are enough
    // for a refusal.
    for (const char* name : {"שלום", "Tal טל", "سارة", "ﺳﺎﺭﺓ", "ߒߞߏ", "𞸀𞸁𞸂", "Ann\u200fa", "\u202eannA"}) {
        EXPECT_FALSE(PlayerNameHelper::IsPlayerNameValid(name)) << name;
    }
}

TEST(PlayerNameHelper, RefusesNamesThatNobodyCanSee) {
    TestWorld world;
    for (const char* name : {"\u00a0\u00a0\u00a0", "\u2003\u2009\u202f", "\u2800\u2800\u2800", "\u2060 \ufe0f"}) {
        EXPECT_FALSE(PlayerNameHelper::IsPlayerNameValid(name)) << name;
    }
    EXPECT_TRUE(PlayerNameHelper::IsPlayerNameValid("\u00a0I\u00a0"));
}

}
}
