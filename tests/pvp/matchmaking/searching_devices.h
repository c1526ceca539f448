/*
 * Lets tests take several simulated players through the matchmaking dialog. Adding a player logs
 * in a device and attaches listeners that write the course of the search into the player's record.
 * A test then selects a device, opens a search and runs frames until a record or a button shows
 * what it waits for. Signals, models and dialogs are those of the device in use, so a player must
 * be selected before helpers that take none are called.
 */
#pragma once

#include <list>

#include "app/services/run_faults.h"
#include "backend/links.h"
#include "engine/random.h"
#include "match/engine/match_signals.h"
#include "player/game_database.h"
#include "pvp/match_loader.h"
#include "pvp/matchmaking/default_matchmaking_dialog.h"
#include "pvp/matchmaking/search_variants.h"
#include "server/call.h"
#include "startup/started_devices.h"

namespace quintara::pvp {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using match::EMatchTypes;
using Role = AQntMatchmakingController::Role;

// Replaces the controller's own choice of a role with a given one, so that a test decides who
// opens the room. The base is constructed first, so its constructor cannot see the fixed role yet.
template<class Controller> class InRole : public Controller {
public:
    template<class... A> explicit InRole(Role fixedRole, A... arguments)
        : Controller(std::move(arguments)...),
          fixedRole(fixedRole) {}

private:
    Role ChooseMatchmakingRole() override { return fixedRole; }
    const Role fixedRole;
};

// A player in front of the matchmaking dialog, and what has become of the search.
struct Searcher {
    sdk::LocalNetwork& Links() const { return device.network->links; }

    TestDevice& device;
    std::string accountId, tag;
    std::optional<MatchLoadParameters> found;
    match::MatchParticipants participants;
    bool hasStarted = false, hasCompleted = false;
    std::vector<std::string> requests;  // the paths of those that were answered
};

// Devices that are logged in and can show dialogs. Queries are about the device that was used last.
class SearchingDevices : public StartedDevices {
public:
    // The intercept refers to a record in the list, which is destroyed before the devices of the
    // base class.
    ~SearchingDevices() {
        for (Searcher& player : players) player.device.network->intercept = nullptr;  // the devices end later
    }

    // Above rank 1 the hero is strong enough for the bots of its rank, unless it is to be weak.
    Searcher& AddPlayer(int rank = 1, bool isWeak = false) {
        // The first player takes the device that exists from the start; only later ones need
        // another. The seed depends on the number of players, so each gets a different but
        // repeatable sequence.
        if (!players.empty()) Add();
        engine::The<engine::Random>().Seed(players.size() + 1);
        const player::User& user = Login();
        Searcher& player = players.emplace_back(Searcher{Current(), user.playerId.id, user.playerTag});
        const int heroId = user.ActiveHero().Definition().Id();
        // For rank 6, the rank is raised by 5 and the hero then gains 5 levels. A weak hero gets
        // the rank without the levels.
        if (rank > 1) Cheat("changeHeroRank", {heroId, rank - 1});
        for (int level = 1; level < rank && !isWeak; ++level) Cheat("levelUpHero", {heroId});
        // Must come after the record is in the list, whose address the listeners keep, and while
        // the new device is in use, because its signals are the ones listened to.
        Watch(player);
        engine::The<engine::SceneSystem>().Load("Dialogs");
        Frames(3);
        return player;
    }
    using Devices::Use;
    void Use(Searcher& player) { Use(player.device); }

    static std::shared_ptr<const match::GameMode> Mode(const match::GameModeDefinition* definition, EMatchTypes type) {
        return match::GameModeBuilder(definition->Id(), type).With(*definition).Build();
    }
    static const match::GameModeDatabase& Modes() { return *player::Database().gameModeDatabase; }
    static void Search(std::shared_ptr<const match::GameMode> mode,
                       std::shared_ptr<IMatchmakingController> controller) {
        ui::OpenDialog(std::make_shared<MatchmakingDialogContext>(std::move(mode), std::move(controller)));
    }
    void SearchRanked(Searcher& player, Role role) {
        Use(player);
        Search(Mode(Modes().pvpGameMode, EMatchTypes::PvPMatch),
               std::make_shared<InRole<AQntMatchmakingController>>(role));
    }

    // Runs frames of 0.05 seconds until the condition is true, and returns the elapsed time. Throws after a minute.
    double SecondsUntil(const std::function<bool()>& holds) {
        // The limit of 1200 frames of 0.05 seconds is 60 seconds. The condition is checked before
        // the first frame, so one that already holds returns 0 and lets no time pass.
        int frames = 0;
        for (; !holds(); ++frames) {
            if (frames == 1200) throw engine::Error("The test waited in vain");
            Frames(1, 0.05);
        }
        return frames * 0.05;
    }
    // Fractions of a frame are cut off: 1.5 seconds are 30 frames, and less than 0.05 seconds runs
    // none.
    void Wait(double seconds) { Frames(static_cast<int>(seconds * 20), 0.05); }

    static bool IsSearching() { return IsOpen<DefaultMatchmakingDialog>(); }
    // Returns the first active button with that name, or null, which tests use to check that a
    // button is not offered.
    static engine::Button* FindButton(std::string_view name) {
        for (auto* button : engine::The<engine::SceneSystem>().FindAllActive<engine::Button>()) {
            if (button->Object().name == name) return button;
        }
        return nullptr;
    }
    void Tap(std::string_view name) {
        SecondsUntil([&] { return FindButton(name) != nullptr; });
        Frames(1);
        // Looked up again, because the frame in between may have replaced the button.
        FindButton(name)->OnClick();
    }

    // Returns a copy of the server's state at this moment, so it has to be called again to see
    // later changes.
    server::Account AccountOf(const Searcher& player) {
        server::Account account;
        server->WithAccount(player.accountId, [&](server::Call& call) { account = call.Caller(); });
        return account;
    }

    // A list, because listeners and tests keep references to the records, and these must stay
    // valid when players are added or sorted.
    std::list<Searcher> players;

private:
    static void Watch(Searcher& player) {
        GetSignal<LoadMatchSignal>().AddListener([&](const MatchLoadParameters& match) { player.found = match; });
        GetSignal<match::ConfigureMatchSignal>().AddListener(
            [&](const auto&, const match::MatchParticipants& participants) { player.participants = participants; });
        GetSignal<match::MatchStartedSignal>().AddListener([&] { player.hasStarted = true; });
        GetSignal<match::MatchCompletedSignal>().AddListener(
            [&](const auto&, const auto&) { player.hasCompleted = true; });
        player.device.network->intercept = [&](const backend::HttpRequest& request, backend::TransferResult&) {
            player.requests.push_back(request.path);
        };
    }
};

}
