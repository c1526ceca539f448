#pragma once

#include "engine/animation/animator.h"
#include "meta/progression/hero_rank_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "social/clans/clan_icon_widget.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::player {
class IPlayerProfile;
}

namespace quintara::pvp {

// Is notified when a phase of the intro has ended, and starts the next one.
class IMatchIntroDelegate {
public:
    virtual ~IMatchIntroDelegate() = default;
    virtual void OnIntroFinished() = 0;
    virtual void OnVersusFinished() = 0;
    virtual void OnOutroFinished() = 0;
};

// Shown from the menu until the match begins. It waits twice: after the intro until the player has finished his
// preparations, and after the versus phase until the match is loaded. Its animator has the states "Intro",
// "Preparation", "Versus" and "Outro".
class MatchIntroView : public engine::Component {
public:
    static void Describe(engine::Description<MatchIntroView>& d);

    virtual void Setup(const player::IPlayerProfile* localPlayer, const player::IPlayerProfile* opponent);
    void SetDelegate(IMatchIntroDelegate* value) { delegator = value; }
    bool IsOverlay() const { return isOverlay; }  // drawn in front of all cameras

    void PlayIntro();
    void PlayVersus();
    void PlayOutro();

protected:
    void OnCreated() override;

    virtual void OnIntroStart() {}
    virtual void OnIntroFinished() { delegator->OnIntroFinished(); }
    virtual void OnVersusStart() {}
    virtual void OnVersusFinished() { delegator->OnVersusFinished(); }
    virtual void OnOutroStart() {}
    virtual void OnOutroFinished();

private:
    bool isOverlay = false;
    engine::Ref<engine::Animator> animator;
    engine::Ref<IMatchIntroDelegate> delegator;
};

class MatchIntroPlayerView : public engine::Component {
public:
    static void Describe(engine::Description<MatchIntroPlayerView>& d);
    void SetPlayer(const player::IPlayerProfile& player);
    meta::AsyncHeroAnchorUI& HeroAnchor() const { return *heroAnchor; }

private:
    engine::Ref<ui::LocalizedTextComponent> nameTxt, levelTxt, guildTxt;
    engine::Ref<meta::HeroRankWidget> starsWidget;
    engine::Ref<meta::AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<social::ClanIconWidget> clanIconWidget;
};

class BasePvPMatchIntroView : public MatchIntroView {
public:
    static void Describe(engine::Description<BasePvPMatchIntroView>& d);
    // If a profile is null, the match can't start: the player is told and returns to the menu.
    void Setup(const player::IPlayerProfile* localPlayer, const player::IPlayerProfile* opponent) override;

private:
    engine::Ref<MatchIntroPlayerView> playerView, opponentView;
};

class PvPMatchIntroView : public engine::WithoutFields<PvPMatchIntroView, BasePvPMatchIntroView> {};
class PvBMatchIntroView : public engine::WithoutFields<PvBMatchIntroView, BasePvPMatchIntroView> {};

}
