#pragma once

#include "engine/animation/animator.h"
#include "match/engine/match_action.h"
#include "match/players/player_signals.h"
#include "match/view/hud/player_view.h"
#include "toolbox/views/progress_bar.h"

namespace quintara::match {

class SpellDefinition;
struct SpellChain;
class UnlockedCardCollectionRenderer;

// The player's progress to his next level, with one segment for each required point of mana.
class ManaLevelProgressBar : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<ManaLevelProgressBar>& d);
    void SetPlayer(QuintaraPlayer* player) override;

protected:
    void OnCreated() override;

private:
    void ShowLevel();
    void ShowProgress();

    engine::Ref<toolbox::AnimatedProgressBarComponent> progressBar;
    engine::Ref<engine::SceneObject> slicePrefab, sliceContainer;
    QuintaraPlayer* player = nullptr;
};

// Previews the progress that the current chain would bring. It glows if that reaches the next level.
class ManaLevelPreviewBar : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<ManaLevelPreviewBar>& d);
    void SetPlayer(QuintaraPlayer* newPlayer) override { player = newPlayer; }

protected:
    void OnStarted() override;

private:
    void Show(const SpellChain& chain);  // hides an invalid chain
    void Refresh();
    void Hide();

    engine::Ref<toolbox::ProgressBar> previewProgressBar;
    engine::Ref<engine::Animator> animator;
    QuintaraPlayer* player = nullptr;
    const SpellChain* shownChain = nullptr;  // null while nothing is previewed
};

class LevelUpPopUp : public engine::Component {
public:
    static void Describe(engine::Description<LevelUpPopUp>& d);
    void Show(const std::vector<const SpellDefinition*>& unlockedSpells);
    void Hide();

private:
    engine::Ref<engine::Animator> animator;
    engine::Ref<UnlockedCardCollectionRenderer> unlockedCards;
};

// Shows a popup over the player's grid at each new level.
class LevelUpPopupProjector : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<LevelUpPopupProjector>& d);
    void SetPlayer(QuintaraPlayer* player) override { owner = player; }

protected:
    void OnStarted() override;

private:
    void OnPlayerLeveledUp(const PlayerLevelUpVO& levelUp);

    std::vector<engine::Ref<LevelUpPopUp>> popUps;  // by level, starting with 1; entries may be null
    bool isAnimationEnabled = true;
    QuintaraPlayer* owner = nullptr;
};

}
