/*
 * Keeps one pooled overlay per spell slot in step with the badges of the notification service.
 * SetSpells starts afresh and runs UpdateSpell for each spell, which takes an overlay from the
 * pool, sets it up again or gives it back. The overlay is not a child of the card but gets the
 * card's transform as the target to follow.
 */
#include "meta/progression/spells/spell_notifications.h"

#include "app/assets/transform_views.h"
#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/notifications/notification_service.h"
#include "meta/widgets/upgrade_widget.h"

namespace quintara::meta {

void SpellNotificationOverlay::Describe(engine::Description<SpellNotificationOverlay>& d) {
    using D = SpellNotificationOverlay;
    d.Base<Component>().Fields<&D::newSpellContainer, &D::upgradeWidget, &D::follower>();
}

void SpellNotificationOverlay::Setup(engine::Transform& target, bool isNewSpell, bool isNewUpgrade) {
    newSpellContainer->SetActive(isNewSpell);
    upgradeWidget->SetVisible(isNewUpgrade);
    upgradeWidget->SetAnimated(isNewUpgrade);
    follower->SetTarget(&target);
}

SpellsNotificationController::SpellsNotificationController(bool showNewSpellNotification,
                                                           SpellNotificationOverlayPool& pool,
                                                           ContainerGetter containerGetter)
    : showNewSpellNotification(showNewSpellNotification),
      pool(&pool),
      containerGetter(std::move(containerGetter)) {}

void SpellsNotificationController::SetSpells(const SpellList& spells) {
    Clear();
    for (const auto& spell : spells) UpdateSpell(*spell);
}

void SpellsNotificationController::UpdateSpell(const match::SpellVO& spell) {
    using enum ENotificationEvents;
    const auto badges = core::GlobalContext::GetService<NotificationService>();
    const int slotId = spell.SpellSlotDefinitionId();
    const bool isNew = showNewSpellNotification && badges->HasNotification(SpellUnlocked, slotId);
    const bool hasUpgrade = badges->HasNotification(SpellUpgrade, slotId);
    // Comes before the card is looked up, so an overlay goes back to the pool even if its spell no
    // longer has a card.
    if (!isNew && !hasUpgrade) {
        if (const auto cell = cells.extract(slotId)) pool->Pool(cell.mapped());
        return;
    }
    engine::Component* const card = containerGetter(spell);
    if (!card) return;
    // A new map entry starts as an empty reference and is filled from the pool; a later update of
    // the same slot reuses its overlay.
    auto& cell = cells[slotId];
    if (!cell) cell = pool->Get();
    cell->Setup(card->GetTransform(), isNew, hasUpgrade);
}

void SpellsNotificationController::Clear() {
    // The exchange empties the map first, so no overlay is still listed here once the pool has it
    // back.
    for (const auto& [slotId, cell] : std::exchange(cells, {})) pool->Pool(cell);
}

}
