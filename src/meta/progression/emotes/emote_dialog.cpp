/*
 * Lets the player put a hero's emotes into the slots of his deck. A tap on the collection or the
 * deck either selects something or, together with an earlier selection, completes a change in
 * SwitchEmotes. The change is made in the local deck first, then sent to the backend, while a
 * trail flies to the slot, which shows the new emote on arrival. If saving fails, the updater
 * fetches the user again, and the resulting signal brings the widgets in line. The collection's
 * cells point into the dialog's `cells`, so the two are cleared and filled together.
 */
#include "meta/progression/emotes/emote_dialog.h"

#include <algorithm>

#include "app/services/timer_service.h"
#include "backend/answers/response_handler.h"
#include "backend/requests/settings_requests.h"
#include "backend/requests/user_updates.h"
#include "core/logging/log_manager.h"
#include "meta/notifications/notification_service.h"
#include "meta/shop/shop_content_service.h"
#include "meta/shop/shop_signals.h"
#include "meta/shop/visit_shop_dialog.h"
#include "meta/widgets/async_images.h"
#include "player/game_state.h"
#include "player/hero.h"
#include "ui/dialogs/toast.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void EmoteDeckUpdater::SelectEmote(int heroDefinitionId, int emoteId, int slot) {
    backend::SelectEmoteRequest::SendRequest(heroDefinitionId, emoteId, slot, false)
        .Then([] { core::Logger<EmoteDeckUpdater>().LogDebug("Saved emote deck."); })
        .Catch(Bind<&EmoteDeckUpdater::OnFailed>(this));
}

void EmoteDeckUpdater::OnFailed(const std::exception& failure) {
    core::Logger<EmoteDeckUpdater>().LogError("Failed to update emote deck: {0}: {1}",
                                              engine::SimpleName(typeid(failure)), failure.what());
    const auto actions = GetService<MenuActionService>();
    // While the last notice is still scheduled, a further failure is just logged. Three failed
    // saves in that time give one notice and one fetch.
    if (actions->GetActionState(notice) == EMenuActionState::Scheduled) return;
    notice = actions->ScheduleAction(CreateNoticeAction(
        "EmoteDeckUpdater-Failed", "label_emoteUpdateFailed_popUpHeader", "label_emoteUpdateFailed_popUpMessage"));
    // Once the notice is closed, the deck is that of the backend again, so that the player can repeat his change.
    actions->ScheduleAction(std::make_shared<DelegatedMenuAction>(Bind<&EmoteDeckUpdater::FetchDeck>(this)));
}

// Without a connection, the player plays on meanwhile.
void EmoteDeckUpdater::FetchDeck() {
    constexpr float retryDelay = 15;
    backend::SendForUser(backend::routes.getUser, {}, {.onFailure = backend::EFailureHandler::Warn})
        .Done([] {}, Bind(this, [this](const std::exception&) {
                  // A failed fetch starts a timer that calls this method again, so the attempts go
                  // on until one succeeds.
                  GetService<app::TimerService>()->AddTimer(Bind<&EmoteDeckUpdater::FetchDeck>(this), retryDelay);
              }));
}

void EmoteSelectionAnimator::Describe(engine::Description<EmoteSelectionAnimator>& d) {
    using D = EmoteSelectionAnimator;
    d.Base<Component>().Fields<&D::trail, &D::deckWidget, &D::trailDuration, &D::trailEase>();
}

void EmoteSelectionAnimator::Animate(engine::Vector3 start, engine::Vector3 end) {
    // An earlier flight is cut short first, which also brings its change into the deck widget.
    StopAnimation();
    trail->GetTransform().SetPosition(start);
    // Clearing after the move keeps the jump from the last position out of the trail.
    trail->Clear();
    trail->Object().SetActive(true);
    tweener.Start(start, end, trailDuration, Bind<&engine::Transform::SetPosition>(&trail->GetTransform()),
                  {.ease = trailEase, .onCompleted = Bind<&EmoteSelectionAnimator::OnArrived>(this)});
}

// During a flight the deck already holds the change but its slot does not show it. UpdateData
// catches up without playing the emote. With no flight, nothing happens.
void EmoteSelectionAnimator::StopAnimation() {
    if (!tweener.IsPlaying()) return;
    tweener.Kill();
    deckWidget->UpdateData();
    Hide();
}

void EmoteSelectionAnimator::OnArrived() {
    deckWidget->AnimateUpdate();
    Hide();
}

void EmoteSelectionAnimator::Hide() { trail->Object().SetActive(false); }

void EmoteDialog::Describe(engine::Description<EmoteDialog>& d) {
    using D = EmoteDialog;
    d.Base<ADialog>()
        .Fields<&D::collectionWidget, &D::deckWidget, &D::selectionAnimator, &D::skinsButton, &D::cheatUnlockButton>()
        .Fields<&D::skinsNotificationContainer, &D::skinBadge, &D::heroImage, &D::heroEmblem, &D::heroNameTxt,
                &D::hintTxt>();
}

void EmoteDialog::InitializeView() {
    banderole = ui::BanderoleContext::Titled("label_banderole_emoteDialog");
    currencyBar = {.isVisible = true};
    collectionWidget->clickCallback = Bind<&EmoteDialog::OnCollectionEmoteSelected>(this);
    deckWidget->clickCallback = Bind<&EmoteDialog::OnDeckEmoteSelected>(this);
    skinsButton->OnClick.Add(Bind<&EmoteDialog::OnSkins>(this));
    cheatUnlockButton->OnClick.Add(Bind<&EmoteDialog::OnCheatUnlock>(this));
}

std::any EmoteDialog::SerializeState() { return hero ? std::any(hero->Definition().Id()) : std::any(); }

// The state is the hero's id, because a reload may have replaced the hero objects.
void EmoteDialog::RecoverState(const std::any& state) {
    // The pointer form gives null instead of throwing if the state is empty or of another type.
    const int* const heroId = std::any_cast<int>(&state);
    player::Hero* const saved = heroId ? player::LocalUser().heroStorage.GetHero(*heroId) : nullptr;
    if (saved) SetHero(*saved);
}

void EmoteDialog::OnContextChanged() {
    if (const auto* const context = GetContext<EmoteDialogContext>()) SetHero(*context->hero);
}

void EmoteDialog::OnOpen() {
    // Applies if neither a context nor a recovered state has set a hero. From here to OnClose, the
    // tap handlers rely on `hero` being set.
    if (!hero) SetHero(player::LocalUser().ActiveHero());
    GetSignal<UpdateShopPackagesSignal>().AddListener(Bind<&EmoteDialog::UpdateData>(this));
    GetSignal<player::UserUpdatedSignal>().AddListener(Bind<&EmoteDialog::OnUserUpdated>(this));
    cheatUnlockButton->Object().SetActive(player::LocalUser().account.accountLevel ==
                                          player::EAccountLevels::DEVELOPER);
}

void EmoteDialog::OnClose() {
    GetSignal<UpdateShopPackagesSignal>().RemoveListener(Bind<&EmoteDialog::UpdateData>(this));
    GetSignal<player::UserUpdatedSignal>().RemoveListener(Bind<&EmoteDialog::OnUserUpdated>(this));
    // Must come before the deck widget is cleared: stopping a flight refreshes the slots from the
    // deck and would fill them again.
    selectionAnimator->StopAnimation();
    // Closing counts as having seen the new emotes, even those not tapped. `hero` becomes null
    // here, which tells late callbacks that nothing is shown.
    for (const player::Emote& emote : std::exchange(hero, nullptr)->emoteStorage.GetEmotes()) {
        GetService<NotificationService>()->RemoveNotification(ENotificationEvents::EmoteUnlocked,
                                                              emote.definition->Id());
    }
    deckWidget->Clear();
    collectionWidget->Clear();
    heroImage->Clear();
    heroEmblem->Clear();
}

void EmoteDialog::SetHero(player::Hero& shownHero) {
    hero = &shownHero;
    lockedEmote = nullptr;
    const player::CharacterDetailsDefinition& details = hero->Definition().details;
    heroImage->SetMainAsset(details.marketingArtReference);
    heroEmblem->SetMainAsset(details.emblemReference);
    heroNameTxt->SetKey(details.characterName);
    hintTxt->SetKey(hero->IsLocked() ? "label_lockedHero_skinDialog" : "label_hint_emoteDialog");

    // The widget's cells point into `cells`, so they must let go before the vector is emptied.
    collectionWidget->Clear();
    cells.clear();
    for (const player::Emote& emote : hero->emoteStorage.GetEmotes()) {
        // A hidden emote appears once it is unlocked.
        if (!emote.isUnlocked && emote.definition->hiddenInCollection) continue;
        cells.push_back({.emote = &emote,
                         .isNew = GetService<NotificationService>()->HasNotification(ENotificationEvents::EmoteUnlocked,
                                                                                     emote.definition->Id())});
    }
    // Sorting must be done before SetCollection, since the widget keeps pointers to the elements.
    // Emotes with equal sort codes stay in storage order.
    std::ranges::stable_sort(cells, {}, [](const auto& cell) { return cell.emote->definition->GetSortCode(); });
    collectionWidget->SetCollection(cells);
    deckWidget->SetDeck(hero->emoteStorage.Deck());
    // Sets the flags that the loop above left at false.
    UpdateData();
    UpdateSkinsButton();
}

void EmoteDialog::UpdateSkinsButton() {
    const int count = HeroNotifications::GetSkinNotificationCount(*hero);
    skinsNotificationContainer->SetActive(count > 0);
    skinBadge->SetVisible(count > 0);
    skinBadge->SetAnimated(count > 0);
    skinBadge->SetText(ui::LocalizedNumber(count));
}

void EmoteDialog::UpdateData() {
    if (!hero) return;
    const auto shop = GetService<ShopContentService>();
    for (EmoteCollectionCellData& cell : cells) {
        const player::EmoteDefinition& definition = *cell.emote->definition;
        // A locked hero's deck is not marked in the collection.
        cell.isSelected = !hero->IsLocked() && hero->emoteStorage.Deck().Contains(&definition);
        cell.isPurchasable = !cell.emote->isUnlocked && shop->IsEmotePurchasable(definition);
    }
    collectionWidget->UpdateData();
}

// A change that could not be saved is undone by the backend's user.
void EmoteDialog::OnUserUpdated(const player::User&) {
    // Slots that already match the deck do not play, so an update without a change to the deck
    // goes unnoticed.
    deckWidget->AnimateUpdate();
    UpdateData();
}

// What a tap does depends on the deck's selection. Say slot 2 is selected and holds emote A:
// tapping A moves the selection from the slot to the collection, while tapping B puts B into slot
// 2. With no slot selected, the tap selects the emote, or deselects it if it was selected.
void EmoteDialog::OnCollectionEmoteSelected(EmoteCollectionCellData& cell) {
    if (hero->IsLocked()) return;
    selectionAnimator->StopAnimation();
    const player::Emote& emote = *cell.emote;
    // The first tap removes the mark and the notification, also for a locked emote.
    if (std::exchange(cell.isNew, false)) {
        GetService<NotificationService>()->RemoveNotification(ENotificationEvents::EmoteUnlocked,
                                                              emote.definition->Id());
        collectionWidget->UpdateData();
    }
    if (!emote.isUnlocked) return OnLockedEmoteSelected(cell);

    const int slot = deckWidget->SelectedSlotIndex();
    if (slot >= 0 && hero->emoteStorage.Deck().Get(slot) == emote.definition) {
        deckWidget->ClearSelection(true);
        return collectionWidget->SelectEmote(emote);
    }
    if (slot >= 0) return SwitchEmotes(*emote.definition, slot, collectionWidget->GetCellPosition(emote));
    if (collectionWidget->SelectedEmote() == &emote) return collectionWidget->ClearSelection();
    collectionWidget->SelectEmote(emote);
}

void EmoteDialog::OnLockedEmoteSelected(const EmoteCollectionCellData& cell) {
    collectionWidget->ClearSelection();
    // Remembered for OnCheatUnlock, which has no cell of its own to go by.
    lockedEmote = cell.emote;
    if (cell.isPurchasable) {
        return ui::OpenDialog(VisitShopContext::ForEmote(hero->Definition(), *cell.emote->definition));
    }
    GetSignal<ui::ShowToastSignal>().Dispatch(ui::ToastVO(ui::LocalizedText("label_lockedEmote_emoteDialog")));
}

void EmoteDialog::OnDeckEmoteSelected(int slot) {
    if (hero->IsLocked()) return;
    selectionAnimator->StopAnimation();
    const player::EmoteDeck& deck = hero->emoteStorage.Deck();
    if (const player::Emote* const chosen = collectionWidget->SelectedEmote()) {
        // The chosen emote goes into the tapped slot. If it is already there, the selection just
        // moves from the collection to the slot.
        if (chosen->definition != deck.Get(slot)) {
            return SwitchEmotes(*chosen->definition, slot, collectionWidget->GetCellPosition(*chosen));
        }
        collectionWidget->ClearSelection();
        return deckWidget->Select(slot);
    }
    const int selected = deckWidget->SelectedSlotIndex();
    // A second tap deselects the slot but lets its emote play on.
    if (selected == slot) return deckWidget->ClearSelection(false);
    const player::EmoteDefinition* const moved = deck.Get(selected);  // null if no slot or an empty one is selected
    // With slot 1 selected, a tap on slot 3 puts the emote of slot 1 into slot 3, and the trail
    // flies from 1 to 3. If slot 1 is empty, the selection moves to slot 3 instead.
    if (moved) return SwitchEmotes(*moved, slot, deckWidget->GetSlotPosition(selected));
    deckWidget->Select(slot);
}

void EmoteDialog::SwitchEmotes(const player::EmoteDefinition& emote, int slot, engine::Vector3 start) {
    // If the storage refuses the change, the selections stay and nothing is sent.
    if (!hero->emoteStorage.SelectEmote(emote.Id(), slot)) return;
    deckWidget->ClearSelection(true);
    collectionWidget->ClearSelection();
    // Refreshes the marks in the collection at once. The deck widget is left alone, because its
    // slot changes when the trail arrives.
    UpdateData();
    deckUpdater.SelectEmote(hero->Definition().Id(), emote.Id(), slot);
    selectionAnimator->Animate(start, deckWidget->GetSlotPosition(slot));
}

void EmoteDialog::OnSkins() {
    // Taken before closing, because OnClose sets `hero` to null.
    player::Hero& shownHero = *hero;
    RequestClose();
    ui::OpenDialog(std::make_shared<SkinDialogContext>(shownHero));
}

void EmoteDialog::OnCheatUnlock() {
    if (!lockedEmote || lockedEmote->isUnlocked) return;
    // Registered before the request is sent; the answer is handed over with this handle.
    const auto handle = backend::BackendResponseHandler::RegisterUserUpdate();
    backend::CheatBackendRequest::SendRequest<backend::BackendUser>("unlockEmotes", {lockedEmote->definition->Id()})
        .Done(Bind(this, [this, handle](const backend::BackendUser& record) {
            backend::BackendResponseHandler::HandleBackendUser(handle, record);
            // The dialog may have closed before the answer came.
            if (hero) UpdateData();
        }));
}

}
