#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "engine/easing.h"
#include "match/spells/owned_spell.h"
#include "meta/notifications/notification_service.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/spells/spell_notifications.h"
#include "ui/dialogs/adialog.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/widgets/base_button.h"
#include "ui/widgets/scrolling.h"

namespace quintara::player {
class HeroSpellDeck;
struct User;
}

namespace quintara::meta {

class CharacterOverviewWidget;
class HeroXpAnimator;
class SpellAssignmentWidget;
class SpellCollectionEntryWidget;
class SpellDeckInteractionWidget;
class SpellDeckWidget;
class SpellTreeSpellCollectionWidget;

// Shows a hero with his decks and all his spells. A tap on a spell opens its details. To put a spell into the deck, the
// dialog is opened with a context for it. It is then in assignment mode until the player taps the card to replace.
class SpellTreeDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<SpellTreeDialog>& d);

    player::Hero* Hero() const { return hero; }
    const std::shared_ptr<match::SpellVO>& AssigningSpell() const { return assigningSpell; }
    bool IsInAssignmentMode() const { return assigningSpell != nullptr; }
    SpellDeckWidget& DeckWidget() const { return *deck; }
    SpellTreeSpellCollectionWidget& CollectionWidget() const { return *collection; }

    // For tutorials that guide the player through this screen.
    void SetScrollable(bool isScrollable, const engine::Living& anchor);
    void SetNewSpellFlagLocked(bool isLocked) { isNewSpellFlagLocked = isLocked; }  // taps then keep the new flag
    void SetSkinButtonEnabled(bool isEnabled) { skinsButton->SetInteractable(isEnabled); }
    std::vector<SpellCollectionEntryWidget*> GetSpellWidgets(
        const std::function<bool(const match::SpellVO&)>& test) const;
    void ScrollTo(const match::SpellDefinition& spell, const ui::ScrollParams& params);

    std::any SerializeState() override;
    void RecoverState(const std::any& state) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBecomeInvisible() override { LeaveAssignmentMode(true); }
    void OnBecomeForeground() override;
    void OnBecomeBackground() override { LeaveAssignmentMode(true); }
    void OnBackButtonPressed() override;

private:
    enum class ESelectionTypes { Deck, Collection };

    void UpdateUI();
    void UpdateInteractionBar(bool isEnabled);
    void ShowActiveDeck();
    void ShowDeckNotifications();

    void OnSpellOfDeckSelected(const std::shared_ptr<match::SpellVO>& spell);
    void SelectSpell(const std::shared_ptr<match::SpellVO>& spell, ESelectionTypes selectionType);
    void OnSkinsClicked();

    void EnterAssignmentMode(std::shared_ptr<match::SpellVO> spell);
    void LeaveAssignmentMode(bool instant);
    void OnLeaveAssignment();
    void OnAssigningCompleted();

    void OnDeckSelected(int deckIndex);
    void OnCopyDeck(int sourceDeckIndex, int targetDeckIndex);
    void SaveDeck(player::HeroSpellDeck& changedDeck);

    void ListenToSignals(bool isListening);
    void OnSpellUpgraded(const match::SpellUpgradeResult& result);
    void OnNotificationChanged(ENotificationEvents kind, int id);
    void OnUserUpdated(const player::User& user);
    void OnShopPackagesUpdated();
    void OnSpellDeckUpdated(const player::Hero& changedHero);

    engine::Ref<HeroXpAnimator> heroXpAnimator;
    engine::Ref<SpellDeckWidget> deck;
    engine::Ref<SpellAssignmentWidget> assignment;
    engine::Ref<SpellTreeSpellCollectionWidget> collection;
    engine::Ref<SpellNotificationOverlayPool> notificationPool;
    engine::Ref<CharacterOverviewWidget> overview;
    engine::Ref<ui::ScrollRectScroller> scroller;
    engine::Ref<ui::BaseButton> cancelAssignmentButton, skinsButton;
    engine::Ref<ui::NotificationBadge> skinsBadge;
    engine::Ref<SpellDeckInteractionWidget> deckInteraction;
    engine::Vector2 assignmentScrollPosition{0, 1};  // shows the whole deck

    player::Hero* hero = nullptr;
    std::shared_ptr<match::SpellVO> assigningSpell;
    bool isAssigning = false;  // the spell is flying to its slot
    ESelectionTypes activeSelectionType = ESelectionTypes::Collection;
    std::optional<match::SpellUpgradeResult> spellUpgradeResult;  // animated when the dialog is in front again
    bool isNewSpellFlagLocked = false;
    core::AnchoredBool scrollableAnchor{true};
    engine::Living levelUpAnchor;  // blocks input while a new level is shown
    std::optional<SpellsNotificationController> deckNotifications, collectionNotifications;
};

}
