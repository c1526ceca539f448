#pragma once

#include <limits>
#include <vector>

#include "engine/component.h"
#include "ui/sound/audio_player_service.h"

namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::match {

class QuintaraPlayer;
struct DamageBlockVO;
struct DamageResult;
struct MatchResultVO;
struct PlayerHealVO;
struct SpellCastVO;

// The crowd murmurs during the match, and cheers or groans at what happens in it.
class ArenaAudienceController : public engine::Component {
public:
    struct Clip {
        static void Describe(engine::Description<Clip>& d);

        float chance = 1;
        float requiredPercentage = 0;  // the least size of the event, as a share of the player's hit points
        bool overrides = false;        // interrupts a reaction that has just begun
        const ui::AAudioProvider* audioProvider = nullptr;
    };
    using ClipCollection = std::vector<Clip>;

    struct AudioClips {  // about one player
        static void Describe(engine::Description<AudioClips>& d);

        ClipCollection dealDamage, receiveDamage, receiveHeal, blockSpell, killerCast, suicideCast, blockKillerCast,
            victory;
    };

    static void Describe(engine::Description<ArenaAudienceController>& d);

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    const AudioClips& GetAudioClipsForPlayer(const QuintaraPlayer& player) const;
    void PlayClip(const ClipCollection& clips);  // plays a random one
    // Plays the one that fits the size of the event, if there is one.
    void PlayClip(const ClipCollection& clips, int value, int whole);
    void PlayClip(const Clip& clip);

    void OnMatchStarted();
    void OnDamage(const DamageResult& damage);
    void OnHeal(PlayerHealVO heal);
    void OnSpellBlocked(const DamageBlockVO& block);
    void OnSpellCastFinished(const SpellCastVO& cast);
    void OnMatchFinished(const MatchResultVO& result);

    const ui::AAudioProvider* atmosphereProvider = nullptr;
    float minDelayBetweenPlay = 3;  // seconds between the starts of two reactions
    AudioClips localPlayerClips, opponentClips;
    ClipCollection drawClip;
    double lastPlayTimestamp = std::numeric_limits<double>::lowest();
    ui::AudioPlayerHandle audioHandle, atmosphereAudioHandle;
};

}
