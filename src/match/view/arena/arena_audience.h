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
        float requiredPercentage = 0;  // of the player's hit points, that the event must be worth
        bool overrides = false;        // cuts off a reaction that has just begun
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
    void PlayClip(const ClipCollection& clips);                        // any of them
    void PlayClip(const ClipCollection& clips, int value, int whole);  // the one for events of this size, if any
    void PlayClip(const Clip& clip);

    void OnMatchStarted();
    void OnDamage(const DamageResult& damage);
    void OnHeal(PlayerHealVO heal);
    void OnSpellBlocked(const DamageBlockVO& block);
    void OnSpellCastFinished(const SpellCastVO& cast);
    void OnMatchFinished(const MatchResultVO& result);

    const ui::AAudioProvider* atmosphereProvider = nullptr;
    float minDelayBetweenPlay = 3;  // seconds from the start of one reaction to the next
    AudioClips localPlayerClips, opponentClips;
    ClipCollection drawClip;
    double lastPlayTimestamp = std::numeric_limits<double>::lowest();
    ui::AudioPlayerHandle audioHandle, atmosphereAudioHandle;
};

}
