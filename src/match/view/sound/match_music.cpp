/*
 * Plays the music of a match, driven by signals. The arena must be announced before the match
 * starts: it supplies the music, the noise and the final jingles, which are loaded ahead. Each
 * level of the local player has its own track, and a level-up fades from one to the next. The
 * handles of the running sounds are kept so that a later signal can fade or stop them.
 */
#include "match/view/sound/match_music.h"

#include "app/scenes/game_scenes.h"
#include "core/collections/list_tools.h"
#include "core/logging/log_manager.h"
#include "match/engine/match_signals.h"
#include "match/players/quintara_player.h"
#include "match/view/hear.h"
#include "ui/sound/audio_definitions.h"
#include "ui/sound/audio_triggers.h"

namespace quintara::match {

using core::GlobalContext::GetService;
using ui::AudioPlayerService;
using ui::EAudioCategory;

static void Stop(ui::AudioPlayerHandle& handle) {
    // Empties the handle as well, so a second call does nothing.
    if (handle) GetService<AudioPlayerService>()->StopSound(std::exchange(handle, {}));
}
// Works on a copy, so the caller keeps its handle and `OnSceneChanging` can still stop a sound
// that is fading.
static void FadeOut(ui::AudioPlayerHandle handle, float seconds) {
    if (handle) GetService<AudioPlayerService>()->SweepAudioVolume(handle, 0, seconds, true);
}

BackgroundAudioPlayer::BackgroundAudioPlayer() {
    Hear<MatchStartedSignal>(this, &BackgroundAudioPlayer::OnMatchStarted);
    Hear<MatchFinishedSignal>(this, &BackgroundAudioPlayer::OnMatchFinished);
    Hear<ArenaCreatedSignal>(this, &BackgroundAudioPlayer::OnArenaCreated);
    Hear<PlayerLeveledUpSignal>(this, &BackgroundAudioPlayer::OnPlayerLeveledUp);
    Hear<app::BeforeChangingSceneSignal>(this, &BackgroundAudioPlayer::OnSceneChanging);
}

void BackgroundAudioPlayer::OnArenaCreated(const ArenaDefinition& arena) {
    Stop(matchHandle);
    // Only the address is kept, so the definition must live until the scene changes or another
    // arena replaces it.
    arenaDefinition = &arena;
    loaded.clear();
    for (const auto* const music : arena.backgroundAudioProvider) LoadAhead(music);
    for (const auto* const sound : {arena.backgroundNoise, arena.wonAudioProvider, arena.lostAudioProvider}) {
        LoadAhead(sound);
    }
}

// Loads all clips of a provider, since any level may be reached. A null provider is skipped by the
// loop condition.
void BackgroundAudioPlayer::LoadAhead(const ui::AAudioProvider* provider) {
    for (int i = 0; provider && i < provider->Count(); ++i) {
        const ui::AAudioDefinition* const audio = provider->GetAudioClip(i);
        if (audio && audio->AudioClip()) loaded.push_back(audio->AudioClip()->Load());
    }
}

void BackgroundAudioPlayer::OnMatchStarted() {
    // Reset first, so that level-ups are ignored if this arena has no music.
    currentMatchAudioProvider = nullptr;
    if (!arenaDefinition || arenaDefinition->backgroundAudioProvider.empty()) return;
    currentMatchAudioProvider = core::SelectRandomEntry(arenaDefinition->backgroundAudioProvider);
    const auto audio = GetService<AudioPlayerService>();
    // Clip 0 is the track of level 1.
    matchHandle = audio->PlaySound(currentMatchAudioProvider->GetAudioClip(0), EAudioCategory::Background, true);
    if (!arenaDefinition->backgroundNoise) return;
    noiseHandle = audio->PlaySound(arenaDefinition->backgroundNoise->GetAudioClip(), EAudioCategory::Background, true);
}

void BackgroundAudioPlayer::OnPlayerLeveledUp(const PlayerLevelUpVO& levelUp) {
    if (!levelUp.player->IsLocalPlayer() || !currentMatchAudioProvider) return;
    // Level 3 plays clip 2. If the provider has only three clips, level 4 gives index 3, which is
    // logged, and the current track goes on.
    const int index = levelUp.newLevel - 1;
    if (index < 0 || index >= currentMatchAudioProvider->Count()) {
        return core::Logger<BackgroundAudioPlayer>().LogError("Index out of boungs, index: '{0}', AudioProvider: '{1}'",
                                                              index, currentMatchAudioProvider->Path());
    }
    const auto audio = GetService<AudioPlayerService>();
    // Read before `matchHandle` is replaced. The new track starts at the same position, so the
    // music continues instead of beginning again.
    const float position = audio->GetAudioTrackPosition(matchHandle);
    FadeOut(matchHandle, 4);
    matchHandle = audio->PlaySound(currentMatchAudioProvider->GetAudioClip(index), EAudioCategory::Background, true);
    audio->SetAudioTrackPosition(matchHandle, position);
    // The new track starts silent and rises to half volume in 3 seconds, while the old one takes 4
    // to fade, so there is no gap.
    audio->SetAudioVolume(matchHandle, 0);
    audio->SweepAudioVolume(matchHandle, 0.5f, 3, false);
}

void BackgroundAudioPlayer::OnMatchFinished(const MatchResultVO& result) {
    FadeOut(matchHandle, 2);
    FadeOut(noiseHandle, 1);
    if (!arenaDefinition) return;
    // Without a winner this is false, so a draw plays the sound for a lost match.
    const bool hasWon = result.winner && result.winner->IsLocalPlayer();
    const auto* const provider = hasWon ? arenaDefinition->wonAudioProvider : arenaDefinition->lostAudioProvider;
    const ui::AAudioDefinition* const jingle = provider ? provider->GetAudioClip() : nullptr;
    if (!jingle) return;
    const auto audio = GetService<AudioPlayerService>();
    matchResultHandle = audio->PlaySound(jingle, EAudioCategory::Background, false);
    audio->SetAudioVolume(matchResultHandle, 0);
    // Rises to the volume set in the jingle's own definition.
    audio->SweepAudioVolume(matchResultHandle, jingle->Volume(), 1.5f, false);
}

void BackgroundAudioPlayer::OnSceneChanging() {
    Stop(matchResultHandle);
    Stop(matchHandle);
    Stop(noiseHandle);
    // From here on no music starts until the next arena is announced.
    arenaDefinition = nullptr;
    loaded.clear();
}

void MatchMusicConfig::Bind(core::ContextBinder& binder) {
    struct StopMatchSoundsCommand : core::ICommand<MatchResultVO> {
        void Execute(const MatchResultVO&) override {
            core::GlobalContext::GetSignal<ui::StopMatchSoundsSignal>().Dispatch();
        }
    };
    // The constructor connects the player to its signals, so creating it is enough to make it
    // work.
    binder.BindService(std::make_shared<BackgroundAudioPlayer>());
    binder.BindCommand<MatchFinishedSignal>(std::make_shared<StopMatchSoundsCommand>());
}

}
