/*
 * Measures the round trip time to the room server with two independent timers, one to sample and
 * one to log. Both work on the same running statistics, which no list of samples backs.
 */
#include "pvp/connection/connection_analyzer.h"

#include <algorithm>

#include "backend/links.h"
#include "core/logging/log_manager.h"

namespace quintara::pvp {

void PhotonConnectionAnalyzer::Start() {
    updateTimer.Repeat(1, engine::Bind<&PhotonConnectionAnalyzer::Update>(this));
    printTimer.Repeat(3, engine::Bind<&PhotonConnectionAnalyzer::PrintData>(this));
}

// Keeps the statistics, so a later `Start` continues them unless `Reset` is called in between.
void PhotonConnectionAnalyzer::Stop() {
    updateTimer.Stop();
    printTimer.Stop();
}

void PhotonConnectionAnalyzer::Update() {
    const int ping = backend::GetRoomClient().RoundTripTime();
    pings.min = std::min(pings.min, ping);
    pings.max = std::max(pings.max, ping);
    // Weights the old average by its number of samples: average 50 from 3 samples and a ping of 90
    // give (90 + 150) / 4 = 60. The product is 64 bits wide so that it can't overflow, and the
    // division drops fractions. `count` must be raised afterwards.
    pings.average = static_cast<int>((ping + std::int64_t{pings.average} * pings.count) / (pings.count + 1));
    ++pings.count;
}

void PhotonConnectionAnalyzer::PrintData() const {
    const sdk::IRoomClient& client = backend::GetRoomClient();
    core::Logger<PhotonConnectionAnalyzer>().LogInfo(
        "Timer Result: Min: {0}, Max: {1}, Average: {2}\nRoundTimeTrip: {3} ({4})\nRoundTimeTripVariance", pings.min,
        pings.max, pings.average, client.RoundTripTime(), client.RoundTripTimeVariance());
}

}
