/*
 * Refreshes the user's ad rewards from the backend and gives out players for the shared ad
 * network. A timer calls RefreshRewards, which asks SecondsUntilRefresh whether something is due
 * and spaces its requests with `refreshDelay` and `nextRefreshAt`. Nothing is requested while an
 * ad presentation holds AdUpdatingEnabled off.
 */
#include "meta/shop/ads/ad_service.h"

#include <algorithm>
#include <cstdlib>

#include "app/services/timer_service.h"
#include "backend/requests/settings_requests.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "meta/shop/ads/ad_player.h"
#include "player/game_database.h"
#include "player/game_state.h"

namespace quintara::meta {

// Seconds until the user's next ad chest or ad offer is due. The margin of twice the time between the two offers lets
// one request refresh both. An offer that is ready needs no refresh until the player takes it.
static double SecondsUntilRefresh(const player::User& user) {
    const auto& offers = user.adOffers.Offers();
    if (offers.size() < 2) return 0;
    int next = std::min(user.nextAdChestTimeLeft.Value(), player::QuintaraTypes::ONE_DAY_IN_SECONDS);
    // With 600 and 900 seconds left the margin is 600. The earlier offer then counts as due at
    // 1200, when the later one has run out as well.
    const int margin = 2 * std::abs(offers[0].timeLeft - offers[1].timeLeft);
    for (const player::AdOffer& offer : offers) {
        if (!offer.reward) return 0;
        if (offer.timeLeft > 0) next = std::min(next, offer.timeLeft + margin);
    }
    // The times were counted when the record was applied, so the time since then is taken off:
    // 1200 becomes 1000 after 200 seconds.
    return next - (engine::The<engine::Clock>().SecondsSinceStart() - user.recordAppliedAt);
}

AdService::AdService(std::shared_ptr<IIronSourceSdkService> network) : network(std::move(network)) {
    app::TimerService::Instance()->AddTimer(engine::Bind<&AdService::RefreshRewards>(this), 1, true, 5);
}

void AdService::RefreshRewards() {
    constexpr double firstDelay = 4, longestDelay = 3600;
    const auto& state = *core::GlobalContext::GetModel<player::IGameState>();
    // The user is read only after the profile is known to be loaded.
    if (!AdUpdatingEnabled || !state.IsProfileLoaded() || state.User()->tutorialProgress.Value() < 0) return;
    if (SecondsUntilRefresh(*state.User()) > 0) {
        refreshDelay = 0;
        return;
    }
    const double now = engine::The<engine::Clock>().SecondsSinceStart();
    if (now < nextRefreshAt) return;
    // Starting from 0, the delays are 4, 8, 16 and so on up to 2048, then 3600. The next time is
    // set before sending, so timer calls during a pending request do not repeat it at once.
    refreshDelay = std::clamp(2 * refreshDelay, firstDelay, longestDelay);
    nextRefreshAt = now + refreshDelay;
    backend::UpdateAdRewardsBackendRequest::SendRequest(false).Done(
        [] {},
        [](const std::exception& failure) {
            core::Logger<AdService>().LogDebug("The ad rewards were not refreshed: {0}", failure.what());
        });
}

bool AdService::AreAdsAvailable(AdPlacementId placement) const { return network->IsAdAvailableForPlacement(placement); }

std::string AdService::GetAvailabilityError(AdPlacementId placement) const {
    return network->GetAvailabilityError(placement);
}

std::unique_ptr<AdPlayer> AdService::CreatePlayer(AdPlacementId placement) const {
    // The player takes the timeout as it is now; a later SetBackgroundTimeout affects new players.
    return std::make_unique<AdPlayer>(placement, network, backgroundTimeout);
}

}
