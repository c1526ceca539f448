/*
 * Shows one match with its two players, and starts, shares or reveals it on request. When the
 * context changes, the dialog keeps its own copy in `shown`, fills both player widgets and decides
 * whether the result is visible. The button handlers are bound once and read `shown`, or the
 * widget's current player, when they are clicked, so the same view can serve one match after
 * another. A click on a player's play button goes through the widget's callback back to the
 * dialog, which dispatches the replay signal with that player's tag.
 */
#include "replays/replay_details_dialog.h"

#include "match/modes/game_mode.h"
#include "meta/profile/share_widget.h"
#include "meta/profile/show_player_profile.h"
#include "meta/progression/decks/spell_deck_dialog.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/hero_rank_widget.h"
#include "meta/progression/spell_deck_preview_widget.h"
#include "meta/widgets/async_hero_anchor.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "replays/replay_player_utils.h"
#include "replays/replay_storage_service.h"
#include "social/clans/clan_icon_widget.h"
#include "social/clans/log/clan_chat_service.h"
#include "social/feed/social_feed_service.h"
#include "social/links/sharing_service.h"

namespace quintara::replays {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void ReplayDetailsPlayerWidget::Describe(engine::Description<ReplayDetailsPlayerWidget>& d) {
    using D = ReplayDetailsPlayerWidget;
    d.Base<AWidget>()
        .Fields<&D::profileBtn, &D::deckBtn, &D::playButton, &D::playerNameTxt, &D::subtitleTxt, &D::heroNameTxt,
                &D::levelTxt>()
        .Fields<&D::rankTxt, &D::clanIconWidget, &D::heroAnchor, &D::deckWidget, &D::localPlayerVisuals>();
}

void ReplayDetailsPlayerWidget::InitializeWidget() {
    profileBtn->AddListener(Bind<&ReplayDetailsPlayerWidget::OnShowProfile>(this));
    deckBtn->AddListener(Bind<&ReplayDetailsPlayerWidget::OnShowDeck>(this));
    // The tag is read at the click, so the callback gets the player who was set last.
    playButton->AddListener(Bind(this, [this] { playCallback(playerTag); }));
    deckWidget->SetClickCallback(Bind<&ReplayDetailsPlayerWidget::OnShowSpell>(this));
}

// Besides filling the view, this stores the tag, the hero and the deck for the click handlers. The
// widget is reused, so optional parts have to be reset as well as set.
void ReplayDetailsPlayerWidget::SetPlayer(const player::MatchPlayerData& player, match::EMatchTypes matchType) {
    playerTag = player.playerTag;
    hero = player.Hero();
    // Each call makes a new deck object, so a deck dialog that was opened before keeps the one it
    // was given.
    deck = std::make_shared<meta::SharedSpellDeck>(meta::SharedSpellDeck::FromProfile(player));
    playerNameTxt->SetText(ReplayPlayerUtils::GetPlayerName(player));
    heroNameTxt->SetText(ReplayPlayerUtils::GetHeroName(player));
    subtitleTxt->SetText(ReplayPlayerUtils::GetSubtitle(player, matchType));
    levelTxt->SetKey("label_level_playerInformation", player.characterLevel);
    rankTxt->SetRankingValue(ReplayPlayerUtils::GetRank(player));
    // Without the clearing, a player without a clan could show the icon of the previous one.
    player.clanInfo.hasClan ? clanIconWidget->SetIcon(player.clanInfo.icon) : clanIconWidget->ClearIcon();
    // The hero is null if it is unknown, and then there is no default skin to pass either.
    heroAnchor->SetSkinUI("ReplayDetailsWidget", player.Skin(), hero ? hero->defaultSkin : nullptr);
    deckWidget->SetDeck(player.deck);
    // The deck can't be opened if the hero or one of its spells is unknown. The preview above is
    // filled in any case.
    deckBtn->SetVisible(hero && !player.deck.HasUnknownSpells());
    profileBtn->SetVisible(player.playerType == match::EPlayerTypes::Human);
    localPlayerVisuals->SetActive(playerTag == player::LocalUser().playerTag);
}

void ReplayDetailsPlayerWidget::Clear() { heroAnchor->Clear(); }

void ReplayDetailsPlayerWidget::OnShowProfile() { meta::ShowPlayerProfile(playerTag); }

void ReplayDetailsPlayerWidget::OnShowDeck() { ui::OpenDialog(std::make_shared<meta::SpellDeckDialogContext>(deck)); }

void ReplayDetailsPlayerWidget::OnShowSpell(const std::shared_ptr<match::ISpellCard>& card) {
    // The preview can be clicked even when the hero is unknown, but the spell dialog needs a hero,
    // which is dereferenced below.
    if (!hero) return;
    ui::OpenDialog(std::make_shared<meta::SpellDetailsDialogContext>(*hero, *card->SpellDefinition(), card->Level()));
}

void ReplayDetailsDialog::Describe(engine::Description<ReplayDetailsDialog>& d) {
    using D = ReplayDetailsDialog;
    d.Base<ADialog>()
        .Fields<&D::headerSublineTxt, &D::gameModeTxt, &D::leftPlayer, &D::rightPlayer, &D::resultVisualizer,
                &D::resultVisuals>()
        .Fields<&D::resultButton, &D::shareButton, &D::shareWidget, &D::invalidReplayOverlay>();
}

void ReplayDetailsDialog::InitializeView() {
    // Both widgets share one handler. The tag they pass tells which side was chosen.
    for (const auto& player : {leftPlayer, rightPlayer}) {
        player->SetPlayCallback(Bind<&ReplayDetailsDialog::PlayReplay>(this));
    }
    resultButton->AddListener(Bind<&ReplayDetailsDialog::OnShowResult>(this));
    shareButton->AddListener(Bind<&ReplayDetailsDialog::OnShareReplay>(this));
    shareWidget->SetHeaderText(ui::LocalizedText("label_shareReplay_shareWidget"));
    // The share callbacks look up `shown` when they run, as there is no match yet when they are
    // bound.
    shareWidget->SetClanShareCallback(
        Bind(this, [this] { GetService<social::ClanChatService>()->ShareReplay(*shown->match); }));
    shareWidget->SetSocialFeedShareCallback(
        Bind(this, [this] { GetService<social::SocialFeedService>()->ShareReplay(*shown->match); }));
    shareWidget->SetLinkShareCallback(
        Bind(this, [this] { GetService<social::SharingService>()->ShareReplay(*shown->match); }));
}

void ReplayDetailsDialog::OnContextChanged() {
    const auto* const context = GetContext<ReplayDetailsDialogContext>();
    // Without a fitting context, the view and `shown` stay as they are.
    if (!context) return;
    // SerializeState changes a flag in the context, so a copy keeps that from reaching the
    // caller's object. The match itself is still shared.
    shown = std::make_shared<ReplayDetailsDialogContext>(*context);
    player::MatchData& match = *shown->match;
    headerSublineTxt->SetText(
        ui::LocalizationUtils::LocalizeAge(match.startTimeUTC, engine::The<engine::Clock>().UtcNow()));
    // A PvP match shows no mode name. The text is emptied first so that the name from an earlier
    // match doesn't remain.
    gameModeTxt->SetText(ui::EmptyText());
    if (match.matchType != match::EMatchTypes::PvPMatch) {
        gameModeTxt->SetKey(player::Database().gameModeDatabase->GetGameModeNameKey(match.matchType));
    }
    const std::string& targetTag = shown->targetPlayerTag;
    // The players are arranged around the target player, or around the local user if no target is
    // given. Either side may be missing.
    const auto [left, right] = match.GetPlayers(targetTag.empty() ? player::LocalUser().playerTag : targetTag);
    if (left) leftPlayer->SetPlayer(*left, match.matchType);
    if (right) rightPlayer->SetPlayer(*right, match.matchType);
    // Watching, sharing and the overlay depend on the same version check: an unsupported match can
    // be neither watched nor shared from here, and is covered by the overlay.
    for (const auto& player : {leftPlayer, rightPlayer}) player->SetWatchingEnabled(match.IsVersionSupported());
    shareButton->SetVisible(match.IsVersionSupported());
    shareWidget->Hide(true);
    invalidReplayOverlay->SetActive(!match.IsVersionSupported());

    IReplayStateProvider& results = GetService<ReplayStorageService>()->StateProvider();
    // This has to precede the query below, so that a forced result already counts as seen.
    if (shown->forceResultDisplay) results.MarkResultAsShown(match.id);
    const bool isResultShown = results.HasResultBeenShown(match);
    // The visuals follow the left player's result. Without a left player, a draw is assumed.
    const match::EMatchResults result = left ? left->result : match::EMatchResults::Draw;
    // Activates the entry whose index equals the result and turns the others off. With three
    // entries and a result of value 1, entry 1 is on, and 0 and 2 are off.
    for (int i = 0; i < std::ssize(resultVisuals); ++i) resultVisuals[i]->SetActive(i == static_cast<int>(result));
    isResultShown ? resultVisualizer->Show(true) : resultVisualizer->Hide(true);
    resultButton->SetVisible(!isResultShown);
}

void ReplayDetailsDialog::OnClose() {
    leftPlayer->Clear();
    rightPlayer->Clear();
}

// `forceResultDisplay` isn't stored, because a result that was shown is already marked as seen.
std::any ReplayDetailsDialog::SerializeState() {
    // Nothing has been shown yet, so there is no state to keep.
    if (!shown) return {};
    shown->forceResultDisplay = false;
    return shown;
}

void ReplayDetailsDialog::RecoverState(const std::any& state) {
    // The cast throws std::bad_any_cast unless the state holds exactly this pointer type, so it
    // has to match what SerializeState returns.
    SetContext(std::any_cast<std::shared_ptr<ReplayDetailsDialogContext>>(state));
}

void ReplayDetailsDialog::PlayReplay(const std::string& playerTag) {
    GetSignal<PlayReplaySignal>().Dispatch(shown->match, {.localPlayerTag = playerTag});
}

void ReplayDetailsDialog::OnShowResult() {
    // The mark is stored outside the dialog, so the result is visible at once when the match is
    // opened again.
    GetService<ReplayStorageService>()->StateProvider().MarkResultAsShown(shown->match->id);
    resultButton->SetVisible(false);
    resultVisualizer->Show(false);
}

void ReplayDetailsDialog::OnShareReplay() {
    // Checked at each opening of the share widget, since the user may have joined or left a clan
    // in the meantime.
    shareWidget->SetClanShareEnabled(player::LocalUser().clan != nullptr);
    shareWidget->Show(this);
}

}
