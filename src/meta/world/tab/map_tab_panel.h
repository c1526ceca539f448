/*
 * Declares the map tab's panel, which joins authored widget references with a few setters that
 * push state into them. The references are listed in Describe, and the interaction controller is
 * built from two of them during initialization. Button clicks run from the panel to that
 * controller, while state comes in through the public setters. The panel keeps no copy of the
 * progress or hero it was given, so a refresh means calling the setters again.
 */
#pragma once

#include <optional>
#include <string>

#include "engine/ui/canvas.h"
#include "engine/ui/input/button.h"
#include "meta/menu/main_dialog_tab_panel.h"
#include "meta/world/tab/map_tab_interaction_controller.h"

namespace quintara::player {
class Hero;
struct AreaWorldState;
}
namespace quintara::ui {
class AAudioProvider;
class AudioControllerComponent_Button;
class BadgeTabBarButton;
class BaseButton;
class IMenuTheme;
class LocalizedTextComponent;
class NotificationBadge;
struct ScrollParams;
}

namespace quintara::meta {

class AchievementButton;
class AsyncHeroAnchorUI;
class ChestKeysWidget;
class GameEventTimerWidget;
class HeroRankWidget;
class QuestCollectButton;
class RankingButton;
class SocialButton;
class StartMatchWidget;
class WinCountRewardWidget;

// The home screen: the world, the active hero, the daily chest and the play button. During a transition
// MapTabPanelController makes it show an older state than the user's record.
class MapTabPanel : public MainDialogTabPanel {
public:
    static void Describe(engine::Description<MapTabPanel>& d);

    EMainDialogTabs TabType() const override { return EMainDialogTabs::Map; }
    bool IsReady() const override;
    AreaWorldWidget& WorldWidget() const;
    AreaBossWidget& GetAreaBossWidget() const;
    WinCountRewardWidget& WinCountWidget() const;

    // Takes the area, the boss and the world from the argument, but the user's readiness for the
    // boss from the live record. It may also close the boss's panel.
    void SetState(const player::AreaWorldState& worldState);
    void SetCharacter(const player::Hero* hero, bool updateVisuals);  // updateVisuals: also name and figure
    // A count of 0 hides the quest button.
    void SetCollectableQuestCount(int count, int finishedCount);
    void UpdateAreaNameBanderole(const player::AreaDefinition& area);
    void UpdateBadge();  // of the tab and its buttons
    void SetupHud(bool isEndgame);
    void SetTheme(const ui::IMenuTheme& theme);

    void SetInteractable(bool isInteractable);
    void SetOverlayInteractable(bool isInteractable) { overlayGroup->SetInteractable(isInteractable); }
    void SetScrollable(bool isScrollable) override;
    // Closes the boss's panel if it is visible and returns whether it did.
    bool GoBack() override;

    // Needs an initialized widget, since the controller does not exist before that.
    void UserActionPlay() { interactionController->OnPlayClicked(); }

    bool isInTransition = false;

protected:
    void InitializeWidget() override;
    void SetupTabBarButton(ui::TabBarButton& button) override;
    void OnBecomeVisible() override;
    void OnBecomeInvisible() override;

private:
    struct Buttons {
        static void Describe(engine::Description<Buttons>& d);

        engine::Ref<ui::BaseButton> playerProfile, replays;
        engine::Ref<SocialButton> social;
        engine::Ref<AchievementButton> achievements;
        engine::Ref<RankingButton> ranking;
        engine::Ref<QuestCollectButton> quests;
    };

    struct EndgameHudReplacement {
        static void Describe(engine::Description<EndgameHudReplacement>& d);

        // Active in the endgame area and inactive elsewhere.
        engine::Ref<GameEventTimerWidget> eventTimerWidget;
        engine::Ref<engine::SceneObject> heroBackgroundAnchor;  // parent of the theme's footer
        engine::Ref<engine::SceneObject> buttonContainer;       // parent of the play button's decoration
        // Asset path of the template that is instantiated under `buttonContainer` in the endgame
        // area.
        std::string endgameButtonPath;
    };

    void ListenToUser();
    void ListenToButtons();
    void UpdateSettingsBadge();

    Buttons buttons;
    engine::Ref<ui::NotificationBadge> settingsNotificationBadge;
    engine::Ref<AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ui::LocalizedTextComponent> nameTxt, levelTxt;
    engine::Ref<ChestKeysWidget> keyWidget;
    engine::Ref<HeroRankWidget> rankWidget;
    engine::Ref<engine::Button> characterClickArea;
    engine::Ref<AreaWorldWidget> worldWidget;
    engine::Ref<AreaBossWidget> areaBossWidget;
    engine::Ref<WinCountRewardWidget> winCountWidget;
    engine::Ref<StartMatchWidget> startMatchWidget;
    EndgameHudReplacement endgameHud;
    engine::Ref<engine::CanvasGroup> overlayGroup;
    // The sound for a play button that leads straight to a normal battle.
    const ui::AAudioProvider* fightButtonAudio = nullptr;
    const ui::AAudioProvider* openFightDialogButtonAudio = nullptr;  // used while the boss can be fought
    engine::Ref<ui::AudioControllerComponent_Button> fightButtonAudioComponent;

    // Optional because it needs the world and boss widgets, which are passed in by
    // InitializeWidget. The button listeners point to the object inside.
    std::optional<MapTabInteractionController> interactionController;
    // Null until SetupTabBarButton runs, and afterwards too if the tab bar's button has no badge.
    engine::Ref<ui::BadgeTabBarButton> badgeButton;
};

}
