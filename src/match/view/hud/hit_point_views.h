#pragma once

#include "engine/animation/animator.h"
#include "engine/tween.h"
#include "engine/ui/image.h"
#include "match/players/player_signals.h"
#include "match/view/hud/player_view.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::match {

struct MatchResultVO;

// A bar from 0 to 1. What is lost stays visible for a while and then shrinks; what is won is seen before the bar grows
// to it.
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
    bool isRising = false;  // what the last animation shows
    bool hasBegun = false;  // it is past its delay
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
    engine::Ref<engine::Animator> animator;  // warns while few are left
    QuintaraPlayer* player = nullptr;
};

// The icon of the level that a player has reached in the match.
class ManaLevelPanel : public engine::Component {
public:
    static void Describe(engine::Description<ManaLevelPanel>& d);
    void SetLevel(int level);  // without an icon for it, it shows nothing

    static void ShowLevel(int level, engine::Image& icon, engine::Image& socket);

private:
    engine::Ref<engine::Image> levelIcon, iconSocket;
};

// Who the player is, and his level, which changes when its animation is over.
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

// All that the interface shows of one player. Gives him to the views on its object and below.
class CharacterIngameUIProjector : public engine::Component {
public:
    static void Describe(engine::Description<CharacterIngameUIProjector>& d);
    void SetPlayer(QuintaraPlayer* player);
    engine::Transform* EmoteAnchor() const { return emoteAnchor.Get(); }
    engine::Transform* NumberAnchor() const { return numberAnchor.Get(); }

private:
    engine::Ref<engine::Transform> emoteAnchor, numberAnchor;
};

// Finds out who plays on which side.
class IngameUIController : public engine::Component {
public:
    static void Describe(engine::Description<IngameUIController>& d);

protected:
    void OnStarted() override;

private:
    engine::Ref<CharacterIngameUIProjector> playerUI, opponentUI;
};

}
