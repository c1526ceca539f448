/*
 * Builds made-up matches for the replay dialogs and registers the dialogs under sample names. A
 * sample pairs a dialog type with a function that makes the sample user and returns the dialog's
 * context, or null where the dialog gets none. The popular list differs: its matches go into the
 * storage service, and a second function sets the context on the dialog.
 */
#include "ui/dialog_samples.h"

#include "app/context/definition.h"
#include "match/modes/game_mode.h"
#include "match/spells/spell_tree.h"
#include "meta/profile/sample_profile.h"
#include "replays/quintara_tv_dialog.h"
#include "replays/replay_details_dialog.h"
#include "replays/replay_dialog.h"

namespace quintara::replays {
namespace {

// The local player was in a clan and has lost to a bot.
auto LostMatch(bool isSupported, bool isResultShown) {
    // Returns a function, as the samples take one, and copies both flags because the parameters
    // are gone when it runs.
    return [=] {
        meta::MakeSampleUser();
        const auto context = std::make_shared<ReplayDetailsDialogContext>();
        context->match = meta::SampleMatch("lost", match::EMatchResults::Defeat);
        context->match->matchType = match::EMatchTypes::BotMatch;
        // Otherwise the match keeps the version that SampleMatch gave it, which serves as the one
        // of another version.
        if (isSupported) context->match->version = app::GameVersion::ReplayVersion();
        context->targetPlayerTag = "MATE";
        context->forceResultDisplay = isResultShown;
        auto& players = context->match->players;
        for (auto& seat : players) seat.deck = seat.Hero()->spellTree->GetDefaultDeck();
        // The first seat carries the target tag, which makes it the side that the details are
        // shown for.
        players[0].playerTag = context->targetPlayerTag;
        players[0].clanInfo.hasClan = true;
        players[0].clanInfo.name = "Lanterns of the Seventh Harbour";
        players[1].playerType = match::EPlayerTypes::Bot;
        return context;
    };
}

void ShowMatchesOnTv(QuintaraTvDialog& dialog) {
    using enum match::EMatchResults;
    // The context names just the tab, so the matches have to be in the service before it is set.
    core::GlobalContext::GetService<ReplayStorageService>()->SetPopularMatches(
        {meta::SampleMatch("a", Victory), meta::SampleMatch("b", Defeat), meta::SampleMatch("c", Draw)});
    dialog.SetContext(std::make_shared<QuintaraTvDialog::Context>(QuintaraTvDialog::ETabs::Popular));
}

auto MatchesOfFriend() {
    using enum match::EMatchResults;
    meta::MakeSampleUser();
    const auto context = std::make_shared<ReplayDialogContext>();
    const ui::SharedText name = ui::PlayerText("Willowmere the Unpronounceable");
    context->contentTitle = ui::LocalizedText("label_matchBatchTitle_ReplayDialog", name, name);
    context->matches = {meta::SampleMatch("a", Victory), meta::SampleMatch("b", Defeat), meta::SampleMatch("c", Draw)};
    context->matches[0]->players[0].clanInfo.hasClan = true;
    context->matches[0]->players[0].clanInfo.name = "Lanterns of the Seventh Harbour";
    context->forceResultDisplay = true;
    return context;
}

// The comma expressions make the sample user and then yield a null context.
const ui::DialogSamples replaySamples = {
    ui::Sample<ReplayDialog>("OfFriend", MatchesOfFriend),
    ui::Sample<ReplayDialog>("Own", [] { return meta::MakeSampleUser(), nullptr; }),
    ui::Sample<QuintaraTvDialog>("Empty", [] { return meta::MakeSampleUser(), nullptr; }),
    ui::Sample<QuintaraTvDialog>(
        "Popular", [] { return meta::MakeSampleUser(), nullptr; }, ShowMatchesOnTv),
    ui::Sample<ReplayDetailsDialog>("", LostMatch(true, false)),
    ui::Sample<ReplayDetailsDialog>("OfAnotherVersion", LostMatch(false, true)),
};

}
}
