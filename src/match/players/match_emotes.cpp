/*
 * Counts the emotes of each player, decides whether this device displays them, and picks emotes
 * for bots. Both steps meet in `ShowEmote`, which counts and signals an emote even if it is muted
 * or over the limit. The picker looks the service up only when it has found an emote.
 */
#include "match/players/match_emotes.h"

#include "core/collections/list_tools.h"
#include "core/messaging/bind_signal.h"
#include "core/messaging/game_context.h"
#include "player/character_definition.h"
#include "player/game_database.h"

namespace quintara::match {

using core::GlobalContext::GetSignal;

int MatchEmoteService::GetShownEmotes(const QuintaraPlayer* player) const {
    const int* const count = shownEmotes.Find(player);
    return count ? *count : 0;
}

bool MatchEmoteService::CanShowMoreEmotes(const QuintaraPlayer* player) const {
    return player->IsLocalPlayer() || GetShownEmotes(player) < maxEmoteCount;
}

void MatchEmoteService::ShowEmote(QuintaraPlayer* player, int emoteId) {
    // Decided before counting: with a limit of 3, the counts 0, 1 and 2 still allow display, and
    // the fourth emote is hidden. Counting first would lose one.
    const bool display = showEmotes && CanShowMoreEmotes(player);
    ++shownEmotes[player];
    GetSignal<ShowMatchEmoteSignal>().Dispatch({player, emoteId, display});
}

void MatchEmoteService::SetEmotesVisible(bool isVisible) {
    if (isVisible == showEmotes) return;
    showEmotes = isVisible;
    GetSignal<MatchEmoteVisibilityChangedSignal>().Dispatch(isVisible);
}

static void ShowMatchEmoteContext(QuintaraPlayer* player, player::EmoteDefinition::EmoteContext context) {
    // A copy, because the filter below erases entries and must not touch the hero's own list.
    auto candidates = player->TheCharacterDefinition().emotes;
    std::erase_if(candidates, [&](const auto* emote) { return !emote->usedByBots || !emote->HasContext(context); });
    const auto* const emote = core::SelectRandomEntry(candidates);
    if (emote) core::GlobalContext::GetService<MatchEmoteService>()->ShowEmote(player, emote->Id());
}

void BindEmoteContexts(core::ContextBinder& binder) {
    core::BindSignal<ShowMatchEmoteContextSignal>(binder, engine::Bind<&ShowMatchEmoteContext>());
}

void BindMatchEmotes(core::ContextBinder& binder) {
    const auto& emotes = core::GlobalContext::GetModel<player::GameDatabaseModel>()->Database().emoteDatabase;
    binder.BindService(std::make_shared<MatchEmoteService>(emotes.maximalEmotesPerPlayer));
    BindEmoteContexts(binder);
}

}
