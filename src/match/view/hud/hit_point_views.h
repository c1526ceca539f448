#pragma once

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "engine/ui/image.h"
#include "match/players/player_signals.h"
#include "match/view/hud/player_view.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {

struct MatchResultVO;

// A bar from 0 to 1. A loss stays visible for a while before it shrinks. A gain is shown as a preview before the bar
// grows.
class Healthbar : public engine::Component {
public:
    static void Describe(engine::Description<Healthbar>& d);

    void SetPercentage(float percentage);
    void AnimatePercentage(float percentage);

private:
    engine::Ref<engine::Image> valueBar, positivePreview, negativePreview;
    float interpolationDelay = 0, interpolationDuration = 1;
    engine::Ease interpolationEase = engine::Ease::Linear;

    float targetPercentage = 0;
    engine::Tween animation;
    bool isRising = false;  // the direction of the last animation
    bool hasBegun = false;  // the delay of the animation is over
};

class CharacterHitpointsPanel : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<CharacterHitpointsPanel>& d);
    void SetPlayer(QuintaraPlayer* player) override;

protected:
    void OnCreated() override;

private:
    void UpdateUI(bool isInstant);

    engine::Ref<Healthbar> hitPointsBar;
    engine::Ref<ui::LocalizedTextComponent> hitPointsTxt;
    engine::Ref<engine::Animator> animator;  // warns at low hit points
    QuintaraPlayer* player = nullptr;
};

// The icon of the level that a player has reached in the match.
class ManaLevelPanel : public engine::Component {
public:
    static void Describe(engine::Description<ManaLevelPanel>& d);
    void SetLevel(int level);  // shows nothing if there is no icon for the level

    static void ShowLevel(int level, engine::Image& icon, engine::Image& socket);

private:
    engine::Ref<engine::Image> levelIcon, iconSocket;
};

// Shows the player's name and level. The level changes after the level-up animation.
class CharacterInformationPanel : public engine::Component, public IPlayerView {
public:
    static void Describe(engine::Description<CharacterInformationPanel>& d);
    void SetPlayer(QuintaraPlayer* player) override;
    void OverrideAnimator(const engine::AnimatorGraph* graph) { animator->SetGraph(graph); }

protected:
    void OnStarted() override;

private:
    void OnMatchFinished(const MatchResultVO& result);
    void OnPlayerLeveledUp(const PlayerLevelUpVO& levelUp);

    engine::Ref<engine::Animator> animator;
    engine::Ref<ManaLevelPanel> manaLevelPanel;
    engine::Ref<engine::Image> newLevelIcon, newLevelSocket;
    engine::Ref<ui::LocalizedTextComponent> playerNameTxt, opponentNameTxt;
    QuintaraPlayer* player = nullptr;
};

// The interface of one player. Passes the player to all `IPlayerView`s on its object and below.
class CharacterIngameUIProjector : public engine::Component {
public:
    static void Describe(engine::Description<CharacterIngameUIProjector>& d);
    void SetPlayer(QuintaraPlayer* player);
    engine::Transform* EmoteAnchor() const { return emoteAnchor.Get(); }
    engine::Transform* NumberAnchor() const { return numberAnchor.Get(); }

private:
    engine::Ref<engine::Transform> emoteAnchor, numberAnchor;
};

// Assigns the players to the two sides of the interface.
class IngameUIController : public engine::Component {
public:
    static void Describe(engine::Description<IngameUIController>& d);

protected:
    void OnStarted() override;

private:
    engine::Ref<CharacterIngameUIProjector> playerUI, opponentUI;
};

}
