#pragma once

#include <map>

#include "engine/component.h"
#include "match/engine/match_action.h"
#include "match/grid/grid_entry.h"
#include "match/players/player_signals.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::match {

struct SpellCastVO;
struct SpellChain;

// Plays the sounds of grids and spells. Each provider may be null.
class GridEntryInputAudioPlayer : public engine::Component {
public:
    static void Describe(engine::Description<GridEntryInputAudioPlayer>& d);

protected:
    void OnStarted() override;

private:
    // Plays at most one sound of a kind within a fifth of a second.
    void PlayBurst(const ui::AAudioProvider* provider, double& mutedUntil);
    engine::Routine PlaySpawnLater();
    engine::Routine PlayLevelUp();

    void OnCardAppears(GridEntry* entry);
    void OnCardLanded(const GridEntry* entry);
    bool StopFalling(const GridEntry* entry);  // false if it was not falling
    void OnChainUpdated(const SpellChain& chain, EActionTypes action, int chainId);
    void OnEntrySpawned(QuintaraPlayer* player, const GridEntry* entry);
    void OnEntryDestroyed(const GridEntry* entry, const GridEntryDestroyEventVO& event);
    void OnSpellHit(bool isDamage, const SpellCastVO& cast);
    void OnPlayerLeveledUp(const PlayerLevelUpVO& levelUp);

    const ui::AAudioProvider *addedToChainAudio = nullptr, *removedFromChainAudio = nullptr;
    const ui::AAudioProvider *fallingCardAudio = nullptr, *cardReachedGroundAudio = nullptr;
    const ui::AAudioProvider* finishSpellChainAudio = nullptr;
    const ui::AAudioProvider *destroyManaAudio = nullptr, *spawnManaAudio = nullptr;
    const ui::AAudioProvider* breakSpellAudio = nullptr;
    const ui::AAudioProvider* playerLevelUpAudioProvider = nullptr;
    int playerLevelUpAudioDelay = 1;  // in seconds

    std::map<int, ui::AudioPlayerHandle> fallingCards;  // by the ids of the cards
    double spawnsMutedUntil = 0, destructionsMutedUntil = 0;
};

}
