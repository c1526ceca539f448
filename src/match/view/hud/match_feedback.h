#pragma once

#include <cstddef>
#include <optional>

#include "engine/animation/animator.h"
#include "match/players/player_signals.h"
#include "match/spells/spell_audio_definition.h"
#include "match/view/hud/player_view.h"
#include "toolbox/animation/animation_events.h"
#include "toolbox/layout/component_pool.h"
#include "ui/localization/localized_text_component.h"
#include "ui/sound/audio_player_service.h"

// Short visual feedback on events of the match.
namespace quintara::match {

class VisualEffect;
struct DamageBlockVO;
struct DealDamageVO;
struct SpellCastVO;
struct SpellChain;

class TextPopUp : public engine::Component {
public:
    static void Describe(engine::Description<TextPopUp>& d);
    void SetStatusText(ui::SharedText text, engine::Color color);

private:
    engine::Ref<ui::LocalizedTextComponent> labelTxt;
};

// Shows damage and healing as numbers. Each number appears at one of the `anchors`.
class HitPointFeedbackController : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<HitPointFeedbackController>& d);
    void SetPlayer(QuintaraPlayer* newPlayer) override { player = newPlayer; }

protected:
    void OnCreated() override;

private:
    engine::Routine Show(int value);
    engine::Vector3 ChoosePosition();

    engine::Ref<TextPopUp> popUpPrefab;
    int poolSize = 0;
    float effectLifeTime = 1;  // in seconds
    engine::Color positiveColor, negativeColor;

    std::vector<engine::Ref<engine::Transform>> anchors;
    std::size_t nextAnchor = 0;
    std::optional<toolbox::ComponentPool<TextPopUp>> pool;
    QuintaraPlayer* player = nullptr;
};

class BlockFeedbackPopUp : public engine::Component {
public:
    static void Describe(engine::Description<BlockFeedbackPopUp>& d);
    void Show(engine::Color textColor);

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::Label> txt;
};

// Shows praise when a spell blocks a hit completely. The entry depends on the strength of the hit.
class BlockFeedbackController : public engine::Component, public IPlayerView {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);
        float blockPercentage = 0;  // at least this share of the hit points
        engine::Ref<BlockFeedbackPopUp> visuals;
    };
    static void Describe(engine::Description<BlockFeedbackController>& d);
    void SetPlayer(QuintaraPlayer* newPlayer) override { player = newPlayer; }

protected:
    void OnStarted() override;

private:
    void OnSpellBlocked(const DamageBlockVO& block);

    // Relative to the current hit points, or else to the maximum; by descending percentage.
    std::vector<Entry> hpEntries, maxHpEntries;
    QuintaraPlayer* player = nullptr;
};

// Shows that a spell has missed the player.
class MissFeedbackController : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<MissFeedbackController>& d);
    void SetPlayer(QuintaraPlayer* newPlayer) override { player = newPlayer; }

protected:
    void OnStarted() override;

private:
    engine::Ref<VisualEffect> effectTemplate;
    QuintaraPlayer* player = nullptr;
};

// The visual effect and sound of a spell while it is being cast.
class CastEffectVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<CastEffectVisualizer>& d);
    void StartCasting();
    void FinishCasting();  // returns to its pool, at once or after its last animation

protected:
    void OnStarted() override;

private:
    engine::Ref<engine::Animator> animator;                                   // may be null
    engine::Ref<toolbox::AnimationStateEventListener> animatorEventListener;  // reports the last state; may be null
    SpellAudioDefinition castingAudio;
    ui::AudioPlayerHandle castingAudioHandle;
};

class CastEffectVisualizerController : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<CastEffectVisualizerController>& d) { d.Base<Component>(); }
    void SetPlayer(QuintaraPlayer* player) override { owner = player; }

protected:
    void OnCreated() override;

private:
    void OnSpellCastStarted(const SpellCastVO& cast);
    void FinishCasting();

    QuintaraPlayer* owner = nullptr;
    engine::Ref<CastEffectVisualizer> activeVisualizer;
};

// Shows the length of each chain of the local player, except shortly after a level-up.
class TextFeedbackPanel : public engine::Component {
public:
    static void Describe(engine::Description<TextFeedbackPanel>& d);

protected:
    void OnStarted() override;

private:
    engine::Routine ShowCombo(int chainLength);

    // By chain length, starting with 1. The last one is also for longer chains. Entries may be null.
    std::vector<engine::Ref<engine::SceneObject>> comboPanels;
    float minLevelUpBlockTime = 0, maxLevelUpBlockTime = 0;  // how long a level-up suppresses it, in seconds
    double trackedLevelupTime = -1000;
};

// Marks a touched card that can't begin a chain.
class InvalidCastStartHintWidget : public engine::Component {
public:
    static void Describe(engine::Description<InvalidCastStartHintWidget>& d);
    void Show(engine::Vector3 position);
    void Hide() { animator->SetTrigger("Hide"); }

private:
    engine::Ref<engine::Animator> animator;
};

// Shakes what is below it when a player is hit.
class DamageAnimator : public engine::Component {
public:
    static void Describe(engine::Description<DamageAnimator>& d);

protected:
    void OnCreated() override;

private:
    void React(const QuintaraPlayer& target, float normalizedDamage);

    bool reactToLocalPlayer = true;
    bool reactToOpponent = false;
    int minDamage = 0;  // in percent
};

}
