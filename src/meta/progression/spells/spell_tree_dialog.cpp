/*
 * Shows a hero's active deck above or beside the collection of the hero's spells, and lets the
 * player inspect, upgrade and assign spells and switch or copy decks. OnContextChanged picks the
 * hero that the other methods work on. Assigning runs from EnterAssignmentMode through a tap on a
 * deck slot to OnAssigningCompleted; `assigningSpell` holds the spell to place, and `isAssigning`
 * is true from the replacement until the mode is left. An upgrade is stored by OnSpellUpgraded and
 * played when the dialog is in the foreground again.
 */
#include "meta/progression/spells/spell_tree_dialog.h"

#include <any>

#include "app/features/feature_service.h"
#include "backend/requests/progression_requests.h"
#include "meta/menu/currency_bar_signals.h"
#include "meta/progression/heroes/character_overview_widget.h"
#include "meta/progression/heroes/hero_xp_animator.h"
#include "meta/progression/spells/spell_assignment_widget.h"
#include "meta/progression/spells/spell_collection_widget.h"
#include "meta/progression/spells/spell_deck_interaction_widget.h"
#include "meta/progression/spells/spell_widget.h"
#include "meta/shop/shop_signals.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "player/shared/player_status.h"
#include "tutorial/tutorial_service.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using match::SpellVO;
using enum ENotificationEvents;

void SpellTreeDialog::Describe(engine::Description<SpellTreeDialog>& d) {
    using D = SpellTreeDialog;
    d.Base<ADialog>()
        .Fields<&D::heroXpAnimator, &D::deck, &D::assignment, &D::collection, &D::notificationPool, &D::overview>()
        .Fields<&D::scroller, &D::cancelAssignmentButton, &D::skinsButton, &D::skinsBadge, &D::deckInteraction>()
        .Fields<&D::assignmentScrollPosition>();
}

void SpellTreeDialog::InitializeView() {
    banderole = ui::BanderoleContext::Titled("label_banderole_spellTree");
    currencyBar = {.isVisible = true};
    collection->SetSpellClickCallback(
        Bind(this, [this](const std::shared_ptr<SpellVO>& spell) { SelectSpell(spell, ESelectionTypes::Collection); }));
    deck->SetSpellSelectedCallback(Bind<&SpellTreeDialog::OnSpellOfDeckSelected>(this));
    deck->OnSlotsShown.Add(Bind<&SpellTreeDialog::ShowDeckNotifications>(this));
    cancelAssignmentButton->AddListener(Bind<&SpellTreeDialog::OnLeaveAssignment>(this));
    skinsButton->AddListener(Bind<&SpellTreeDialog::OnSkinsClicked>(this));
    deckInteraction->SetDeckSelectionCallback(Bind<&SpellTreeDialog::OnDeckSelected>(this));
    deckInteraction->SetDeckCopyCallback(Bind<&SpellTreeDialog::OnCopyDeck>(this));
    // Both controllers draw from the same pool. The deck shows only upgrade badges, as its first
    // argument is false, while the collection also marks new spells.
    deckNotifications.emplace(false, *notificationPool,
                              [this](const SpellVO& spell) { return deck->GetSlotWidget(spell); });
    collectionNotifications.emplace(true, *notificationPool,
                                    [this](const SpellVO& spell) { return collection->GetSpellWidget(spell); });
}

void SpellTreeDialog::OnContextChanged() {
    const auto* const context = GetContext<SpellTreeDialogContext>();
    // Without a context the dialog falls back to the local player's active hero. A deck index in
    // the context is applied before ShowActiveDeck, which reads the active deck from the hero.
    hero = context ? context->hero : &player::LocalUser().ActiveHero();
    if (context && context->deckIndex) hero->DeckStorage().SetActiveDeck(*context->deckIndex);
    ShowActiveDeck();
    collection->SetSpellTree(hero->SpellTree());
    overview->SetHero(*hero);
    deckInteraction->SetHero(*hero);
    deckInteraction->SetActiveDeck(hero->ActiveDeck().DeckIndex(), true);
    UpdateInteractionBar(true);
    collectionNotifications->SetSpells(hero->SpellTree().SpellList());
    if (!context || !context->targetSpell) return;
    if (context->mode == SpellTreeDialogContext::EModes::Assigning) return EnterAssignmentMode(context->targetSpell);
    // Must come before ScrollTo, which does nothing while `isAssigning` is set; it also allows
    // scrolling again.
    LeaveAssignmentMode(true);
    ScrollTo(*context->targetSpell->SpellDefinition(), {.duration = 1, .ease = engine::Ease::InOutExpo});
}

void SpellTreeDialog::OnOpen() {
    ListenToSignals(true);
    cancelAssignmentButton->SetVisible(IsInAssignmentMode());
    const auto* const context = GetContext<SpellTreeDialogContext>();
    // With a target spell the scroll position belongs to OnContextChanged, so the jump to the top
    // is left out.
    if (!context || !context->targetSpell) scroller->ScrollToTop({.duration = 0.05f, .ease = engine::Ease::Linear});
    deck->ShowSlots(SpellDeckWidget::EShowTypes::Centered);
    deckNotifications->Clear();  // shown again after the animation of the slots
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::DeckbuildingPlayerStatus::Instance());
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, false);
}

// Undoes what OnOpen set up and ends whatever is still running: an assignment, the XP animation or
// a stored upgrade. Closing also counts as having seen the hero's spells, so both kinds of badge
// are removed for each of them.
void SpellTreeDialog::OnClose() {
    LeaveAssignmentMode(true);
    heroXpAnimator->Stop();
    InteractionController().SetInteractable(levelUpAnchor, true);  // Stop drops the callback that would do this
    spellUpgradeResult.reset();
    // Comes before the loop, so that the removed badges do not each call OnNotificationChanged.
    ListenToSignals(false);
    for (const auto& spell : hero->SpellTree().SpellList()) {
        GetService<NotificationService>()->RemoveNotification(SpellUnlocked, spell->SpellSlotDefinitionId());
        GetService<NotificationService>()->RemoveNotification(SpellUpgrade, spell->SpellSlotDefinitionId());
    }
    deck->HideSlots();
    GetSignal<player::ChangeClientOnlineStatusSignal>().Dispatch(player::MenuPlayerStatus::Instance());
    GetSignal<ToggleCurrencyAutoUpdateSignal>().Dispatch(*this, true);
}

// A tutorial that explains this screen needs it to stay open.
void SpellTreeDialog::OnBackButtonPressed() {
    const bool hasTutorial = core::GlobalContext::Services().HasBinding<tutorial::TutorialService>();
    if (hasTutorial && GetService<tutorial::TutorialService>()->IsMenuTutorialActive()) return;
    ADialog::OnBackButtonPressed();
}

// Adds or removes the same set of listeners, so OnOpen and OnClose cannot drift apart. Removal
// passes a newly built Bind, which has to match the one added earlier; both are therefore made
// from the same method and object.
void SpellTreeDialog::ListenToSignals(bool isListening) {
    const auto listen = [&](auto& signal, const auto& listener) {
        isListening ? signal.AddListener(listener) : signal.RemoveListener(listener);
    };
    listen(GetSignal<match::SpellUpgradedSignal>(), Bind<&SpellTreeDialog::OnSpellUpgraded>(this));
    listen(GetSignal<NotificationAddedSignal>(), Bind<&SpellTreeDialog::OnNotificationChanged>(this));
    listen(GetSignal<NotificationRemovedSignal>(), Bind<&SpellTreeDialog::OnNotificationChanged>(this));
    listen(GetSignal<player::UserUpdatedSignal>(), Bind<&SpellTreeDialog::OnUserUpdated>(this));
    listen(GetSignal<UpdateShopPackagesSignal>(), Bind<&SpellTreeDialog::OnShopPackagesUpdated>(this));
    listen(GetSignal<player::SpellDeckUpdatedSignal>(), Bind<&SpellTreeDialog::OnSpellDeckUpdated>(this));
}

// The state is the hero's id, because a reload replaces the hero objects.
std::any SpellTreeDialog::SerializeState() { return hero->Definition().Id(); }

void SpellTreeDialog::RecoverState(const std::any& state) {
    // The cast needs exactly the int that SerializeState stored. If the player has no hero with
    // this id, the context stays as it is.
    player::Hero* const shown = player::LocalUser().heroStorage.GetHero(std::any_cast<int>(state));
    if (shown) SetContext(std::make_shared<SpellTreeDialogContext>(*shown));
}

void SpellTreeDialog::UpdateUI() {
    overview->UpdateUI();
    deck->UpdateUI();
    collection->UpdateUI();
    const int newSkins = HeroNotifications::GetSkinNotificationCount(*hero);
    skinsBadge->SetVisible(newSkins > 0);
    skinsBadge->SetAnimated(newSkins > 0);
    skinsBadge->SetText(ui::LocalizedNumber(newSkins));
}

void SpellTreeDialog::UpdateInteractionBar(bool isEnabled) {
    const bool hasDecks =
        GetService<app::FeatureService>()->HasStatus(app::EFeatures::MULTI_DECKS, app::EFeatureStatus::UNLOCKED);
    // The bar as a whole follows `isEnabled`; the second flag also needs the multi-deck feature to
    // be unlocked and a hero that is not locked.
    deckInteraction->SetInteractionBarEnabled(isEnabled, isEnabled && hasDecks && !hero->IsLocked());
}

void SpellTreeDialog::ShowActiveDeck() { deck->SetDeck(hero->ActiveDeck()); }
// Runs when the deck reports that its slots are shown, and after an assignment. The overlays need
// the slot widgets of the current deck, so they are set only then.
void SpellTreeDialog::ShowDeckNotifications() {
    if (hero) deckNotifications->SetSpells(hero->SpellTree().SpellList());
}

void SpellTreeDialog::SetScrollable(bool isScrollable, const engine::Living& anchor) {
    // The value is kept per anchor, so whoever blocks scrolling must release it with the same
    // anchor. Assignment mode uses the dialog itself for both.
    scrollableAnchor.SetValue(anchor, isScrollable);
    scroller->SetScrollable(scrollableAnchor, false);
}

// Returns the entries in the order of the spell list. Spells that fail the test or have no entry
// in the collection are left out, so the result can be shorter than the list or empty.
std::vector<SpellCollectionEntryWidget*> SpellTreeDialog::GetSpellWidgets(
    const std::function<bool(const SpellVO&)>& test) const {
    std::vector<SpellCollectionEntryWidget*> entries;
    for (const auto& spell : hero->SpellTree().SpellList()) {
        SpellCollectionEntryWidget* const entry = test(*spell) ? collection->GetSpellWidget(*spell) : nullptr;
        if (entry) entries.push_back(entry);
    }
    return entries;
}

// Does nothing if there is no hero yet, if the hero or the collection lacks the spell, or while a
// spell is being placed.
void SpellTreeDialog::ScrollTo(const match::SpellDefinition& spell, const ui::ScrollParams& params) {
    const SpellVO* const owned = hero ? hero->SpellTree().GetSpell(&spell) : nullptr;
    const SpellCollectionEntryWidget* const entry = owned ? collection->GetSpellWidget(*owned) : nullptr;
    if (!entry || isAssigning) return;
    // Brings the layout up to date first, as the target position is read from the entry's
    // transform.
    engine::RebuildNow(scroller->ScrollRect().Content().Object());
    scroller->ScrollTo(entry->GetTransform(), params);
}

void SpellTreeDialog::SelectSpell(const std::shared_ptr<SpellVO>& spell, ESelectionTypes selectionType) {
    // Remembered for OnBecomeForeground, which starts the XP animation at the deck slot or the
    // collection entry, depending on where the spell was tapped.
    activeSelectionType = selectionType;
    if (!spell) return;
    const auto badges = GetService<NotificationService>();
    // Opening the details clears the spell's badges, and the removal signal then updates the
    // overlays. While `isNewSpellFlagLocked` is set, the mark for a new spell stays.
    if (!isNewSpellFlagLocked) badges->RemoveNotification(SpellUnlocked, spell->SpellSlotDefinitionId());
    badges->RemoveNotification(SpellUpgrade, spell->SpellSlotDefinitionId());
    const auto details = SpellDetailsDialogContext::CreateFromSpellVo(*spell, ESpellDetailsInteraction::All);
    details->showCurrencyBar = true;
    ui::OpenDialog(details);
}

void SpellTreeDialog::OnSkinsClicked() {
    RequestClose();
    ui::OpenDialog(std::make_shared<SkinDialogContext>(*hero));
}

// Needs a spell that is not null. The content is laid out before the jump, so that the fixed
// position fits the current layout, and scrolling is then blocked to keep the deck slots in place
// for the choice.
void SpellTreeDialog::EnterAssignmentMode(std::shared_ptr<SpellVO> spell) {
    assigningSpell = std::move(spell);
    cancelAssignmentButton->SetVisible(true);
    UpdateInteractionBar(false);
    deck->HighlightSlots(*assigningSpell->SpellDefinition()->category);
    engine::RebuildNow(scroller->ScrollRect().Content().Object());
    scroller->JumpTo(assignmentScrollPosition);
    SetScrollable(false, *this);
    assignment->StartAssigning(assigningSpell);
}

// Also called when no assignment is active, to bring the dialog into its normal state.
void SpellTreeDialog::LeaveAssignmentMode(bool instant) {
    SetScrollable(true, *this);
    assigningSpell = nullptr;
    // The deck is redrawn only if a spell was replaced, because OnSpellDeckUpdated skipped that
    // change while `isAssigning` was set.
    if (std::exchange(isAssigning, false)) ShowActiveDeck();
    deck->ClearHighlight();
    UpdateInteractionBar(true);
    assignment->EndAssigning(instant);
    cancelAssignmentButton->SetVisible(false);
}

void SpellTreeDialog::OnLeaveAssignment() {
    // Once a spell has been replaced it is too late to cancel; OnAssigningCompleted then leaves
    // the mode.
    if (!isAssigning) LeaveAssignmentMode(false);
}

// Outside assignment mode, or while a replacement is still being animated, a tap opens the
// details. Otherwise it names the spell to be replaced, and an empty slot or a refused replacement
// leaves the mode active for another try.
void SpellTreeDialog::OnSpellOfDeckSelected(const std::shared_ptr<SpellVO>& spell) {
    if (!IsInAssignmentMode() || isAssigning) return SelectSpell(spell, ESelectionTypes::Deck);
    // Looked up before ReplaceSpell, while the deck still holds the tapped spell.
    SpellDeckSlotWidget* const slot = spell ? deck->GetSlotWidget(*spell) : nullptr;
    if (!slot || !hero->ActiveDeck().ReplaceSpell(*spell, *assigningSpell)) return;
    isAssigning = true;  // before SaveDeck, whose signal this dialog receives, too
    assignment->AssignToSlot(slot->GetTransform().Position(), Bind<&SpellTreeDialog::OnAssigningCompleted>(this));
    GetSignal<player::SaveLocalPlayerDataSignal>().Dispatch();
    SaveDeck(hero->ActiveDeck());
}

void SpellTreeDialog::OnAssigningCompleted() {
    // Goes first, since it clears `isAssigning` and shows the changed deck, whose slots the
    // overlays are then attached to.
    LeaveAssignmentMode(false);
    ShowDeckNotifications();
    UpdateUI();
}

void SpellTreeDialog::OnDeckSelected(int deckIndex) {
    // Read before the signal changes the active deck, since the direction of the animation depends
    // on it: going from index 0 to 2 brings the slots in from the bottom, going from 2 to 0 from
    // the top.
    const int previousIndex = hero->ActiveDeck().DeckIndex();
    if (deckIndex == previousIndex || !hero->DeckStorage().IsValidDeckIndex(deckIndex)) return;
    GetSignal<player::SetDeckIndexSignal>().Dispatch(*hero, deckIndex);
    deckInteraction->SetActiveDeck(deckIndex, false);
    // The old overlays would follow slots that are about to change. OnSlotsShown brings them back
    // for the new deck.
    deckNotifications->Clear();
    ShowActiveDeck();
    deck->ShowSlots(deckIndex > previousIndex ? SpellDeckWidget::EShowTypes::FromBottom
                                              : SpellDeckWidget::EShowTypes::FromTop);
    collection->UpdateUI();
}

void SpellTreeDialog::OnCopyDeck(int sourceDeckIndex, int targetDeckIndex) {
    const player::HeroSpellDeck* const source = hero->DeckStorage().GetSpellDeck(sourceDeckIndex);
    player::HeroSpellDeck* const target = hero->DeckStorage().GetSpellDeck(targetDeckIndex);
    if (!source || !target) return;
    std::vector<int> slotIds;
    for (const match::DeckSlot& slot : source->DeckSlots()) {
        // An empty slot is kept as -1, so the others hold their positions: slots with 7, nothing
        // and 9 become 7, -1, 9.
        slotIds.push_back(slot.spell ? slot.spell->SpellSlotDefinitionId() : -1);
    }
    target->Update(slotIds);
    SaveDeck(*target);
    // Switches to the copy. If the target is already the active deck, this returns at once, and
    // the signal from SaveDeck has caused the refresh.
    OnDeckSelected(targetDeckIndex);
}

void SpellTreeDialog::SaveDeck(player::HeroSpellDeck& changedDeck) {
    // Tells the listeners first, so the views do not wait for the backend. OnSpellDeckUpdated of
    // this dialog is among them while it is open.
    GetSignal<player::SpellDeckUpdatedSignal>().Dispatch(*hero);
    backend::SetSelectedSpellBackendRequest::SendRequest(changedDeck, false);
}

void SpellTreeDialog::OnBecomeForeground() {
    if (!spellUpgradeResult) return UpdateUI();
    // Takes the result out of the member, so the animation plays once per upgrade, and the
    // callback below can tell whether another upgrade has come in since.
    const match::SpellUpgradeResult result = *std::exchange(spellUpgradeResult, std::nullopt);
    // A level-up blocks input until the animation has finished; OnClose lifts the block if the
    // animation is stopped early.
    if (result.HeroLevelUp()) InteractionController().SetInteractable(levelUpAnchor, false);
    const engine::Component* tapped = collection->GetSpellWidget(*result.spell);
    if (activeSelectionType == ESelectionTypes::Deck) tapped = deck->GetSlotWidget(*result.spell);
    // The overview serves as the starting point if the spell has no widget in the chosen place.
    if (!tapped) tapped = overview.Get();
    const engine::Vector3 spawnPosition = tapped->GetTransform().Position();
    heroXpAnimator->Play({.upgrade = result,
                          .spawnPosition = {spawnPosition.x, spawnPosition.y},
                          .finishedCallback = Bind(this, [this] {
                              InteractionController().SetInteractable(levelUpAnchor, true);
                              if (!spellUpgradeResult) UpdateUI();  // otherwise the next animation updates it
                          })});
}

void SpellTreeDialog::OnSpellUpgraded(const match::SpellUpgradeResult& result) {
    // Upgrades of other heroes do not concern this view. The slot and the entry change at once,
    // while the full UpdateUI waits for the XP animation.
    if (result.hero != hero) return;
    spellUpgradeResult = result;
    deck->UpdateSlot(*result.spell);
    collection->UpdateSpell(*result.spell);
    OnUserUpdated(player::LocalUser());
}

void SpellTreeDialog::OnNotificationChanged(ENotificationEvents kind, int id) {
    // The id is read as a spell slot id, which holds only for these two kinds, so the others are
    // dropped before the lookup.
    if (kind != SpellUnlocked && kind != SpellUpgrade) return;
    const auto spell = hero->SpellTree().GetSpellBySlotId(id);
    if (!spell) return;
    deckNotifications->UpdateSpell(*spell);
    collectionNotifications->UpdateSpell(*spell);
}

void SpellTreeDialog::OnUserUpdated(const player::User& user) { GetSignal<UpdateCurrienciesSignal>().Dispatch(user); }

void SpellTreeDialog::OnShopPackagesUpdated() {
    deck->UpdateUI();
    collection->UpdateUI();
}

void SpellTreeDialog::OnSpellDeckUpdated(const player::Hero& changedHero) {
    // A deck of another hero is ignored. During an assignment the redraw is left to
    // LeaveAssignmentMode, so it does not disturb the running animation.
    if (&changedHero != hero || isAssigning) return;
    ShowActiveDeck();
    UpdateUI();
}

}
