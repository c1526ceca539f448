#pragma once

#include <memory>
#include <vector>

#include "core/messaging/game_context.h"
#include "engine/audio/audio_clip.h"
#include "match/players/arena_definition.h"
#include "match/players/player_signals.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::match {

struct MatchResultVO;

// Plays the music of a match. An arena has one track for each level of the local player.
class BackgroundAudioPlayer : public core::IService {
public:
    BackgroundAudioPlayer();

private:
    void OnArenaCreated(const ArenaDefinition& arena);
    void OnMatchStarted();
    void OnPlayerLeveledUp(const PlayerLevelUpVO& levelUp);
    void OnMatchFinished(const MatchResultVO& result);
    void OnSceneChanging();
    void LoadAhead(const ui::AAudioProvider* provider);

    const ArenaDefinition* arenaDefinition = nullptr;
    const ui::AAudioProvider* currentMatchAudioProvider = nullptr;  // has one track for each level
    ui::AudioPlayerHandle matchHandle, noiseHandle, matchResultHandle;
    // Keeps the music in memory, because loading it during the match would delay a frame.
    std::vector<std::shared_ptr<const engine::SoundSamples>> loaded;
};

// Binds `BackgroundAudioPlayer` for the whole game.
class MatchMusicConfig : public core::IConfigEntry {
public:
    static void Describe(engine::Description<MatchMusicConfig>&) {}
    void Bind(core::ContextBinder& binder) override;
};

}
