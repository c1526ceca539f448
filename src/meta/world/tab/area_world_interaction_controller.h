/*
 * Declares the adapter that receives taps on bosses, slots, stages and ranked heroes of the world.
 * Stage taps end in an empty override, while the others have handlers of their own. Map rewards
 * are requested and collected through promises, so a collection can outlast the tap that started
 * it.
 */
#pragma once

#include <memory>

#include "engine/promise.h"
#include "meta/world/area/area_world_input.h"
#include "player/map_slots.h"

namespace quintara::player {
struct Reward;
}
namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

class IRewardIntroFactory;
class MapTabPanel;
class PlayerProfileUpdateNotifier;

// Handles taps on the world. While a reward is collected, it disables the tab's automatic updates, so that the tab
// shows the old values until the reward's transition has played.
class AreaWorldInteractionController : public IAreaWorldInputAdapter {
public:
    AreaWorldInteractionController(PlayerProfileUpdateNotifier& updateNotifier, const engine::Living& updateAnchor,
                                   MapTabPanel& widget, const ui::AAudioProvider* clickAudioProvider);

    void OnBossClicked(const player::AreaDefinition& area) override;
    void OnSlotClicked(const player::MapSlotDefinition& definition) override;
    void OnStageClicked(const player::StageDefinition&) override {}
    void OnRankedHeroClicked(const MapRankedHeroComponent& hero) override;

private:
    void OnUnreachedSlotClicked(const player::MapSlotDefinition& definition);
    void OnFilledSlotClicked(const player::MapSlot& slot);
    void CollectAdChest(const player::MapSlot& slot);
    void CollectSeasonEndReward(const player::MapSlot& slot);
    engine::Promise<std::shared_ptr<player::Reward>> RequestMapReward(int slotId);
    engine::Promise<std::shared_ptr<player::Reward>> CollectMapReward(
        int slotId, std::shared_ptr<IRewardIntroFactory> introFactory);
    void ReleaseUpdates();

    // The notifier and the anchor are plain references, so both must outlive this object.
    // MapTabPanelController owns the notifier, passes itself as the anchor and destroys this
    // object before it disposes the notifier.
    PlayerProfileUpdateNotifier& updateNotifier;
    const engine::Living& updateAnchor;
    engine::Ref<MapTabPanel> widget;
    // Not owned, and null if no click sound is assigned to MapTabPanelController.
    const ui::AAudioProvider* clickAudioProvider;
};

}
