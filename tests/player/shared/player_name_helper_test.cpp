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
    for (const char* name : {"שלום", "Tal טל", "سارة", "ﺳﺎﺭﺓ", "ߒߞߏ", "𞸀𞸁𞸂", "Ann\u200fa", "\u202eannA"}) {
        EXPECT_FALSE(PlayerNameHelper::IsPlayerNameValid(name)) << name;
    }
}

}
}
