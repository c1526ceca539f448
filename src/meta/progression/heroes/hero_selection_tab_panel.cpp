/*
 * Ties the hero list, the team bonus display and the badges on the tab button to the player's
 * state. InitializeWidget connects the list's callbacks and the signals, then fills everything
 * from the local user; after that the signals keep it up to date. The tab button arrives
 * separately through SetupTabBarButton, so UpdateBadge does nothing until then. Showing the tab
 * refreshes the list, and focusing it clears the notifications about unlocked heroes.
 */
#include "meta/progression/heroes/hero_selection_tab_panel.h"

#include <cmath>

#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "meta/events/event_service.h"
#include "meta/menu/main_dialog.h"
#include "meta/notifications/notification_service.h"
#include "meta/profile/text_tooltip_widget.h"
#include "meta/progression/details_dialogs.h"
#include "meta/shop/shop_content_service.h"
#include "player/account_signals.h"
#include "player/game_state.h"
#include "toolbox/views/progress_bar.h"
#include "ui/tabs/tab_bar.h"

namespace quintara::meta {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using enum ENotificationEvents;

// Registers the widget references. `tabButton` is left out because SetupTabBarButton sets it at
// run time.
void HeroSelectionTabPanel::Describe(engine::Description<HeroSelectionTabPanel>& d) {
    using D = HeroSelectionTabPanel;
    d.Base<MainDialogTabPanel>()
        .Fields<&D::heroList, &D::teamBonusTxt, &D::teamBonusBar, &D::teamBonusButton, &D::teamBonusTooltip>();
}

void HeroSelectionTabPanel::InitializeWidget() {
    heroList->SetCallbacks({
        .activate = engine::Bind<&HeroSelectionTabPanel::OnActivateHero>(this),
        .showSpellTree = [](player::Hero& hero) { ui::OpenDialog(std::make_shared<SpellTreeDialogContext>(hero)); },
        .showSkins = [](player::Hero& hero) { ui::OpenDialog(std::make_shared<SkinDialogContext>(hero)); },
        .showEmotes = [](player::Hero& hero) { ui::OpenDialog(std::make_shared<EmoteDialogContext>(hero)); },
    });
    SetBanderole(ui::BanderoleContext::Titled("label_banderole_heroSelection"));
    teamBonusButton->AddListener(engine::Bind<&HeroSelectionTabPanel::ExplainTeamBonus>(this));

    const auto refresh = engine::Bind(this, [this] { heroList->UpdateList(); });
    GetSignal<player::ActiveHeroChangedSignal>().AddListener(refresh);
    GetSignal<EventsUpdatedSignal>().AddListener(refresh);
    GetSignal<player::UserUpdatedSignal>().AddListener(engine::Bind<&HeroSelectionTabPanel::OnUserUpdated>(this));
    GetSignal<NotificationsUpdatedSignal>().AddListener(engine::Bind<&HeroSelectionTabPanel::UpdateBadge>(this));
    // The generic lambda takes whatever arguments the signals pass, so one handler serves both of
    // them.
    const auto updateBadge = [this](const auto&...) { UpdateBadge(); };
    GetSignal<match::SpellUpgradedSignal>().AddListener(engine::Bind(this, updateBadge));
    GetSignal<player::SpellDeckUpdatedSignal>().AddListener(engine::Bind(this, updateBadge));
    // Fills the list and the team bonus now, without waiting for the next UserUpdatedSignal.
    OnUserUpdated(player::LocalUser());
}

void HeroSelectionTabPanel::SetupTabBarButton(ui::TabBarButton& button) {
    MainDialogTabPanel::SetupTabBarButton(button);
    // The cast gives null for a button of another type, and UpdateBadge then returns early.
    tabButton = dynamic_cast<ui::BadgeTabBarButton*>(&button);
    UpdateBadge();
}

void HeroSelectionTabPanel::OnBecomeVisible() {
    MainDialogTabPanel::OnBecomeVisible();
    heroList->UpdateList();
    // std::exchange returns the old flag and sets it in one step, so only the first showing
    // scrolls.
    if (!std::exchange(showsActiveHero, true)) heroList->ScrollToActiveHero(0);  // before, the list has no size yet
}

void HeroSelectionTabPanel::OnBecomeFocused() {
    MainDialogTabPanel::OnBecomeFocused();
    // Only news about unlocked heroes is settled by looking at the tab. Spell notifications stay
    // and go on counting in UpdateBadge.
    GetService<NotificationService>()->RemoveNotificationsOfEvent(HeroUnlocked);
}

void HeroSelectionTabPanel::OnUserUpdated(const player::User& user) {
    // The list gets its heroes first, because UpdateBadge ends by updating the list.
    heroList->SetHeroes(user.heroStorage.GetHeroes());
    SetTeamBonus(user.victoryPointMultiplier.Value());
    UpdateBadge();
}

// For a locked hero this opens the shop at the package with his runes.
void HeroSelectionTabPanel::OnActivateHero(player::Hero& hero) {
    // An unlocked hero is only announced by signal; nothing here changes the active hero directly.
    if (!hero.IsLocked()) return GetSignal<player::SetLocalPlayerCharacterSignal>().Dispatch(&hero);
    const auto package =
        GetService<ShopContentService>()->GetBestFittingPackage(HeroUnlockSelector(&hero.Definition()));
    // Without a fitting package the click has no effect.
    if (package)
        ShowMainDialog(std::make_shared<ShowShopMainDialogContext>(package, player::EShopPackageCategory::AreaPack));
}

// The text shows the whole part of the multiplier, and the bar its fraction.
void HeroSelectionTabPanel::SetTeamBonus(float multiplier) {
    // For example, 2.75 shows the number 2 and a bar at 0.75, while exactly 3 shows 3 and an empty
    // bar.
    const float whole = std::trunc(multiplier);
    teamBonusTxt->SetKey("label_teamBonusMultiplier", static_cast<int>(whole));
    teamBonusBar->SetProgress(multiplier - whole, true);
}

void HeroSelectionTabPanel::ExplainTeamBonus() {
    const engine::Vector3 place = teamBonusButton->GetTransform().Position();
    teamBonusTooltip
        ->SetContent(ui::LocalizedText("label_header_teamBonus_heroSelection"),
                     ui::LocalizedText("label_teamBonus_heroSelection"))
        .Show({place.x, place.y});
}

void HeroSelectionTabPanel::UpdateBadge() {
    // OnUserUpdated can come here before the button is known. SetupTabBarButton calls this method
    // again once it is.
    if (!tabButton) return;
    const auto notifications = GetService<NotificationService>();
    // True for an unlocked hero with at least one upgradable spell in his active deck. Empty slots
    // have a null spell and are skipped.
    const auto hasUpgrade = [](const std::shared_ptr<player::Hero>& hero) {
        const auto isReady = [](const match::DeckSlot& slot) {
            return slot.spell && slot.spell->HasUpgradeAvailable();
        };
        return !hero->IsLocked() && std::ranges::any_of(hero->ActiveDeck().DeckSlots(), isReady);
    };
    const int news = notifications->GetUniqueNotificationCountOfEvents({HeroUnlocked, SpellUpgrade, SpellUnlocked});
    ui::NotificationBadge& exclamation = tabButton->BadgeController().ExlamationBadge();
    // Notifications take precedence over available upgrades: three of them show an animated "3",
    // none but a possible upgrade shows a still "!", and neither hides the badge.
    exclamation.SetVisible(news > 0 || std::ranges::any_of(player::LocalUser().heroStorage.GetHeroes(), hasUpgrade));
    exclamation.SetAnimated(news > 0);
    exclamation.SetText(ui::FixedLocalizedText(news > 0 ? std::to_string(news) : "!"));

    const int looks = notifications->GetUniqueNotificationCountOfEvents({SkinDiscovered, SkinUnlocked, EmoteUnlocked});
    ui::NotificationBadge& star = tabButton->BadgeController().StarBadge();
    star.SetVisible(looks > 0);
    star.SetText(ui::LocalizedNumber(looks));
    // The listeners for spell upgrades and deck changes call only UpdateBadge, so the list learns
    // of them here.
    heroList->UpdateList();
}

}
