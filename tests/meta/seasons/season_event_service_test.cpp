/*
 * Checks how the season service asks the backend for the reward of an ended season when the answer
 * is a refusal or gets lost. Both tests hook into the network to count the requests for that route
 * and to replace their results, then let time pass second by second until enough requests have
 * been made.
 */
#include "meta/seasons/season_event_service.h"

#include <deque>

#include "meta/menu/menu_test.h"

namespace quintara::meta {
namespace {

using core::GlobalContext::GetService;

TEST_F(MenuTest, ASeasonsRewardIsAskedForUntilTheBackendHasDecided) {
    std::deque<int> statuses{417, 417, 404};  // too early twice, then never
    int requests = 0;
    devices.Current().network->intercept = [&](const backend::HttpRequest& request, backend::TransferResult& result) {
        if (!request.path.ends_with(backend::routes.generateEndgameReward.path)) return;
        ++requests;
        result.answer = {statuses.front()};
        // The last status stays in the queue, so any further request would get 404 again.
        if (statuses.size() > 1) statuses.pop_front();
    };
    const auto seasons = GetService<SeasonEventService>();
    EXPECT_FALSE(seasons->CurrentSeason()) << "the endgame is far away";
    devices.Cheat("unlockEndgame");
    devices.RunUntil([&] { return seasons->CurrentSeason() != nullptr; });

    const auto ended = seasons->CurrentSeason();
    ended->state.SetData(0, 0, 1000);
    EXPECT_FALSE(seasons->IsEventCollectable(ended)) << "it is asked for already";
    for (int seconds = 0; requests < 3 && seconds < 60; ++seconds) {
        if (!Actions().CanExecuteActions()) Back();  // a special offer
        Wait(1);
        // Allows one request during the first nine seconds, a second from the tenth and a third
        // from the twentieth.
        EXPECT_LE(requests, (seconds + 1) / 10 + 1) << "it asks without a pause";
    }
    EXPECT_EQ(requests, 3);

    // Without a season the game asks for the next one.
    EXPECT_EQ(GetService<EventService>()->GetEventByUid(ended->uid), nullptr);
    Wait(15);
    EXPECT_NE(seasons->CurrentSeason(), ended);
    EXPECT_EQ(seasons->CurrentSeason()->state.Status(), EEventStatus::Running);
    Wait(40);
    // The 404 was final: after 55 more seconds there is still no fourth request.
    EXPECT_EQ(requests, 3);
    // The hook refers to local variables of this test and has to go before they do.
    devices.Current().network->intercept = nullptr;
}

TEST_F(MenuTest, ASeasonsChestIsOnTheMapAlsoIfTheAnswerWasLost) {
    devices.Cheat("unlockEndgame");
    devices.RunUntil([] { return GetService<SeasonEventService>()->CurrentSeason() != nullptr; });
    int requests = 0;
    devices.Current().network->intercept = [&](const backend::HttpRequest& request, backend::TransferResult& result) {
        const bool isForChest = request.path.ends_with(backend::routes.generateEndgameReward.path);
        // Requests for other routes are neither counted nor changed. The first one for the chest
        // times out, and the second keeps its real result.
        if (isForChest && ++requests == 1) result = {.state = backend::TransferResult::EState::TimedOut};
    };
    devices.Pass(engine::TimeSpan::FromDays(31));
    // The season id tells this chest from other rewards on the map.
    const auto isSeasonChest = [](const auto& slot) {
        return slot->activeMapReward && !slot->activeMapReward->seasonId.empty();
    };
    for (int seconds = 0; requests < 2 && seconds < 60; ++seconds) {
        if (!Actions().CanExecuteActions()) Back();  // a special offer
        Wait(1);
    }
    // The loop ends as soon as the second request is counted, so its answer has to be handled
    // before the slots are looked at.
    devices.Settle();
    EXPECT_TRUE(std::ranges::any_of(player::LocalUser().mapSlots, isSeasonChest));
    devices.Current().network->intercept = nullptr;
}

}
}
