/*
 * Drives the background music by signals alone: an arena is created, a match starts and finishes,
 * and the scene is about to change. Both tests bind the audio player service before the background
 * player, and both end with the scene signal, which has to silence what still plays and unload
 * what was read.
 */
#include "match/view/sound/match_music.h"

#include <gtest/gtest.h>

#include "app/scenes/game_scenes.h"
#include "engine/audio/sounds.h"
#include "match/authored_match.h"
#include "match/engine/match_signals.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetSignal;

TEST(MatchMusic, StopsWithTheSceneThoughItFadesOut) {
    AuthoredMatch match;
    BindService(std::make_shared<ui::AudioPlayerService>());
    const auto music = BindService(std::make_shared<BackgroundAudioPlayer>());
    GetSignal<ArenaCreatedSignal>().Dispatch(AuthoredMatch::Load<ArenaDefinition>("match/arenas/summit"));
    GetSignal<MatchStartedSignal>().Dispatch();
    GetSignal<MatchFinishedSignal>().Dispatch({});
    const auto& sounds = engine::The<engine::Sounds>();
    EXPECT_EQ(sounds.PlayingCount(), 2) << "the music and the jingle";
    GetSignal<app::BeforeChangingSceneSignal>().Dispatch();
    EXPECT_EQ(sounds.PlayingCount(), 0);
}

TEST(MatchMusic, IsReadBeforeTheMatchAndForgottenAfterIt) {
    AuthoredMatch match;
    BindService(std::make_shared<ui::AudioPlayerService>());
    const auto music = BindService(std::make_shared<BackgroundAudioPlayer>());
    const auto& arena = AuthoredMatch::Load<ArenaDefinition>("match/arenas/summit");
    // The reference is taken before any signal goes out, so that the same clip object can be asked
    // once while the arena is in use and again after the scene is given up.
    const engine::AudioClip& ofLastLevel = *arena.backgroundAudioProvider.front()->GetAudioClip(3)->AudioClip();
    GetSignal<ArenaCreatedSignal>().Dispatch(arena);
    EXPECT_TRUE(ofLastLevel.IsLoaded());
    GetSignal<app::BeforeChangingSceneSignal>().Dispatch();
    EXPECT_FALSE(ofLastLevel.IsLoaded());
}

}
}
