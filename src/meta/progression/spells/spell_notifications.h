#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "toolbox/layout/component_pool.h"

namespace quintara::app {
class TransformFollower;
}
namespace quintara::match {
class SpellVO;
}

namespace quintara::meta {

class UpgradeWidget;

// An overlay on the card of a spell that shows what is new about the spell.
class SpellNotificationOverlay : public engine::Component {
public:
    static void Describe(engine::Description<SpellNotificationOverlay>& d);
    void Setup(engine::Transform& target, bool isNewSpell, bool isNewUpgrade);

private:
    engine::Ref<engine::SceneObject> newSpellContainer;
    engine::Ref<UpgradeWidget> upgradeWidget;
    engine::Ref<app::TransformFollower> follower;
};

class SpellNotificationOverlayPool
    : public engine::WithoutFields<SpellNotificationOverlayPool,
                                   toolbox::ComponentPoolComponent<SpellNotificationOverlay>> {};

// Shows an overlay on each spell that has a badge in the notification service.
class SpellsNotificationController {
public:
    using SpellList = std::vector<std::shared_ptr<match::SpellVO>>;
    using ContainerGetter = std::function<engine::Component*(const match::SpellVO&)>;  // the spell's card, or null

    SpellsNotificationController(bool showNewSpellNotification, SpellNotificationOverlayPool& pool,
                                 ContainerGetter containerGetter);

    void SetSpells(const SpellList& spells);
    void UpdateSpell(const match::SpellVO& spell);
    void Clear();

private:
    bool showNewSpellNotification;
    engine::Ref<SpellNotificationOverlayPool> pool;
    ContainerGetter containerGetter;
    std::map<int, engine::Ref<SpellNotificationOverlay>> cells;  // by SpellSlotDefinitionId
};

}
