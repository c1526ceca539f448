/*
 * Plays the intro of a match through an animator and fills the panels of both players. The
 * `Play...` methods call a hook and then set the animator's flags; the animator's state events
 * lead back to the `On...Finished` methods. The owner thus calls `PlayIntro`, `PlayVersus` and
 * `PlayOutro` in this order, and the delegator hears when the outro is over. The PvP view adds the
 * two profiles in `Setup`, and gives up the match if one is missing.
 */
#include "pvp/match_intro_views.h"

#include "app/scenes/game_scenes.h"
#include "app/services/error_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "match/engine/match_signals.h"
#include "match/view/arena/match_character.h"
#include "player/account_signals.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "player/hero_skins.h"
#include "player/player_profile.h"
#include "player/shared/match_categories.h"
#include "pvp/connection/photon_plugin.h"
#include "toolbox/animation/animation_events.h"
#include "ui/sound/audio_signals.h"

namespace quintara::pvp {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using toolbox::EAnimatorStateEventTypes;
using ui::SharedText;

void MatchIntroView::Describe(engine::Description<MatchIntroView>& d) {
    d.Base<Component>().Fields<&MatchIntroView::isOverlay, &MatchIntroView::animator>();
}

// The plain intro shows no players, so it ignores both profiles, null or not.
// `BasePvPMatchIntroView` needs them.
void MatchIntroView::Setup(const player::IPlayerProfile*, const player::IPlayerProfile*) {}

void MatchIntroView::OnCreated() {
    // Keeps the animation still until `PlayIntro` enables the animator.
    animator->SetEnabled(false);
    const auto listen = [this](EAnimatorStateEventTypes event, std::string_view state, engine::Callback<> callback) {
        toolbox::AddEventListener(*animator, event, state, std::move(callback));
    };
    // The intro counts as finished when its waiting state "Preparation" is entered, whereas the
    // other two phases are finished when their state is left.
    listen(EAnimatorStateEventTypes::StateEntered, "Preparation", engine::Bind<&MatchIntroView::OnIntroFinished>(this));
    listen(EAnimatorStateEventTypes::StateLeft, "Versus", engine::Bind<&MatchIntroView::OnVersusFinished>(this));
    listen(EAnimatorStateEventTypes::StateLeft, "Outro", engine::Bind<&MatchIntroView::OnOutroFinished>(this));
}

void MatchIntroView::PlayIntro() {
    OnIntroStart();
    animator->SetEnabled(true);
    // Both flags are reset before "Intro" starts. If they were still true from an earlier run, the
    // animation would not wait for `PlayVersus` and `PlayOutro`.
    animator->SetBool("PreparationFinished", false);
    animator->SetBool("LoadingFinished", false);
    animator->Play("Intro");
}

void MatchIntroView::PlayVersus() {
    OnVersusStart();
    animator->SetBool("PreparationFinished", true);
}

void MatchIntroView::PlayOutro() {
    OnOutroStart();
    animator->SetBool("LoadingFinished", true);
}

void MatchIntroView::OnOutroFinished() {
    delegator->OnOutroFinished();
    // Returns the animator to the state in which `OnCreated` left it, ready for another
    // `PlayIntro`.
    animator->SetEnabled(false);
}

void MatchIntroPlayerView::Describe(engine::Description<MatchIntroPlayerView>& d) {
    using D = MatchIntroPlayerView;
    d.Base<Component>()
        .Fields<&D::nameTxt, &D::levelTxt, &D::guildTxt, &D::starsWidget, &D::heroAnchor, &D::clanIconWidget>();
}

static SharedText GetGuildText(const player::IPlayerProfile& player) {
    // A bot gets no text at all, while a human without a clan gets the label that says so.
    if (player.PlayerType() != match::EPlayerTypes::Human) return ui::EmptyText();
    const player::ClanInfo clan = player.ClanInfo();
    return clan.hasClan ? SharedText(ui::PlayerText(clan.name)) : ui::LocalizedText("label_noGuild_matchIntro");
}

// A new player's first match begins before he has a name. Until then the server calls him "You".
static SharedText GetNameText(const player::IPlayerProfile& player) {
    const std::string name = player.PlayerName();
    // The tag is compared as well, so an opponent who is really named "You" keeps his name.
    const bool isNamelessSelf = name == "You" && player.PlayerTag() == player::LocalUser().playerTag;
    return isNamelessSelf ? ui::LocalizedText("label_localPlayerName_eventLog") : SharedText(ui::PlayerText(name));
}

void MatchIntroPlayerView::SetPlayer(const player::IPlayerProfile& player) {
    nameTxt->SetText(GetNameText(player));
    // The local player may choose his name while the intro is showing, so his panel follows the
    // signal. The opponent's panel does not listen, or it would take over the local player's new
    // name.
    if (player.PlayerTag() == player::LocalUser().playerTag) {
        const auto onRenamed = [this](bool, const std::string&, const std::string& newName) {
            nameTxt->SetText(ui::PlayerText(newName));
        };
        GetSignal<player::PlayerNameUpdatedSignal>().AddListener(engine::Bind(this, onRenamed));
    }
    levelTxt->SetKey("label_heroLevel_matchIntro", player.CharacterLevel());
    guildTxt->SetText(GetGuildText(player));
    const auto& database = core::GlobalContext::GetModel<player::GameDatabaseModel>()->Database();
    // The stars show the rank of the rating band, not the rating itself. A rating below all bands
    // gets the lowest one.
    starsWidget->SetRankingValue(database.matchCategoryDatabase->GetMatchCategory(player.Elo()).ranking);
    const auto* const hero = database.characterDatabase.GetCharacter(player.CharacterDefinitionId());
    // A hero missing from the database stops the setup here, after the texts and stars are set but
    // before any skin is requested.
    if (!hero) throw engine::Error("The player's hero is unknown");
    heroAnchor->SetSkinUI("MatchIntroPlayerView", hero->GetSkin(player.SkinId(), true), hero->defaultSkin);
    // The same condition under which `GetGuildText` shows a clan name, so text and icon agree.
    // Otherwise the icon is cleared, so none remains from before.
    const bool showsClan = player.PlayerType() == match::EPlayerTypes::Human && player.ClanInfo().hasClan;
    showsClan ? clanIconWidget->SetIcon(player.ClanInfo().icon) : clanIconWidget->ClearIcon();
}

void BasePvPMatchIntroView::Describe(engine::Description<BasePvPMatchIntroView>& d) {
    d.Base<MatchIntroView>().Fields<&BasePvPMatchIntroView::playerView, &BasePvPMatchIntroView::opponentView>();
}

static void Disconnect() { backend::GetRoomClient().Disconnect(); }

static void LeaveMatch() {
    Disconnect();
    // The match and its sounds are stopped before the menu scene is requested.
    GetSignal<match::StopMatchSignal>().Dispatch();
    GetSignal<ui::StopAllSoundSignal>().Dispatch();
    GetSignal<app::LoadSceneSignal>().Dispatch({.scene = app::Scenes::Menu, .showCurtain = true});
}

void BasePvPMatchIntroView::Setup(const player::IPlayerProfile* localPlayer, const player::IPlayerProfile* opponent) {
    if (localPlayer && opponent) {
        playerView->SetPlayer(*localPlayer);
        opponentView->SetPlayer(*opponent);
        // Two heroes that look the same would be hard to tell apart, so the opponent's is shown
        // mirrored.
        if (match::LookTheSame(*localPlayer, *opponent)) {
            opponentView->HeroAnchor().AddModification([](match::HeroView& hero) { hero.ShowMirrored(); });
        }
        return;
    }
    // Names the missing profile: "opponent" if only that one is null, "player" if the local one
    // is, even when both are.
    core::Logger<MatchIntroView>().LogException("NullReferenceException", "BasePvPMatchIntroView::Setup -> {0} == null",
                                                localPlayer ? "opponent" : "player");
    // The connection is closed at once, while the match and its scene are left only when the
    // player presses the button.
    Disconnect();
    GetService<app::ErrorService>()->ShowError(app::ErrorCodes::NoMatchServerConnection,
                                               {{ui::DefaultPopUpButtonLabels::Ok, engine::Bind<&LeaveMatch>()}});
}

}
