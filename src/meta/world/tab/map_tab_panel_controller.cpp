/*
 * Wires the map tab to the user's data for as long as it is attached to the panel. Registration
 * builds the animation and interaction controllers around one shared notifier, hands the world and
 * the daily chest their handlers, and subscribes to the signals. Changes of the hero then go
 * directly to the panel, while a changed map slot forces the notifier to update.
 */
#include "meta/world/tab/map_tab_panel_controller.h"

#include "meta/progression/quests/quest_signals.h"
#include "meta/progression/win_count_reward_widget.h"
#include "meta/world/area/area_world_widget.h"
#include "meta/world/tab/map_tab_visuals_controller.h"
#include "meta/world/transitions/map_snapshot_transition_controller.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "ui/sound/audio_definitions.h"

namespace quintara::meta {

using core::GlobalContext::GetSignal;

namespace {

struct WinCountRewardWidgetController : WinCountRewardWidget::IController {
    bool IsWinCountRewardCollectable() const override {
        return WinCountRewardHelper::GetState(player::LocalUser()) == EWinCountRewardStates::Collectable;
    }
    void OnCollectReward() override {
        // Checks the live user again, so a tap on a chest that is not collectable sends nothing.
        if (IsWinCountRewardCollectable()) GetSignal<CollectWinCountRewardSignal>().Dispatch();
    }
};

}

void MapTabPanelController::Describe(engine::Description<MapTabPanelController>& d) {
    using D = MapTabPanelController;
    d.Base<AWidgetController>().Fields<&D::transitionController, &D::visualsController, &D::worldClickAudio>();
}

void MapTabPanelController::RegisterAtWidget(MapTabPanel& panel) {
    if (animationController) return;  // already registered: the panel's initialization attaches this controller, too
    // Must come before the call of UpdateHeroVisuals below, which does nothing while this is
    // empty.
    animationController.emplace(panel, *transitionController, *visualsController, updateNotifier, *this);
    worldInteractionController.emplace(updateNotifier, *this, panel, worldClickAudio);
    // The world keeps a pointer into the optional, so the adapter is valid until
    // UnregisterFromWidget.
    panel.WorldWidget().InputController().SetAdapter(&*worldInteractionController);
    panel.WinCountWidget().SetController(std::make_shared<WinCountRewardWidgetController>());
    panel.WinCountWidget().SetRequiredPointCount(WinCountRewardHelper::RequiredWinCount);

    const auto updateHero = engine::Bind(this, [this](const auto&...) { UpdateHeroVisuals(); });
    GetSignal<player::UserUpdatedSignal>().AddListener(updateHero);
    GetSignal<player::ActiveHeroChangedSignal>().AddListener(updateHero);
    GetSignal<player::HeroUpdatedSignal>().AddListener(updateHero);
    panel.TabEvents().onBecomeVisibleEvent.Add(updateHero);
    GetSignal<MapSlotUpdatedSignal>().AddListener(
        engine::Bind(this, [this](const player::MapSlot&) { updateNotifier.ForceUpdate(); }));
    UpdateHeroVisuals();
}

void MapTabPanelController::UnregisterFromWidget(MapTabPanel&) {
    // Both controllers were given the notifier, so they go before it is disposed.
    worldInteractionController.reset();
    animationController.reset();
    updateNotifier.Dispose();
}

void MapTabPanelController::UpdateHeroVisuals() {
    const player::Hero* const hero = player::LocalUser().heroStorage.ActiveHero();
    if (!animationController || !Widget().IsVisible() || !hero) return;
    const int skinId = hero->ActiveSkin().Id();
    // Stores the new skin and compares it with the old one. From -1, a first skin 7 updates the
    // visuals; the next call with 7 refreshes just the numbers. A change while hidden returns
    // above without being stored, so it is caught when the tab becomes visible.
    Widget().SetCharacter(hero, std::exchange(currentHeroSkinId, skinId) != skinId);
}

}
