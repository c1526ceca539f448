#pragma once

#include "app/services/run_faults.h"
#include "backend/requests/match_requests.h"
#include "match/records/match_replay.h"
#include "player/match_data.h"
#include "pvp/match/two_players.h"
#include "replays/play_replay.h"

namespace quintara::replays {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// How a match went on the current device, from the making of this object on.
struct MatchCourse : engine::Living {
    MatchCourse() {
        const auto noteHash = [this](auto&&...) {
            hashes.push_back(GetService<match::MatchHashService>()->GetGameHash());
        };
        GetSignal<match::MatchTickSignal>().AddListener(engine::Bind(this, noteHash));
        GetSignal<match::MatchFinishedSignal>().AddListener(engine::Bind(this, noteHash));
        GetSignal<match::ShowMatchEmoteSignal>().AddListener(
            engine::Bind(this, [this](const match::MatchEmoteVO& emote) {
                emotes.emplace_back(emote.player->MatchPlayerId(), emote.emoteId);
            }));
        GetSignal<match::MatchCompletedSignal>().AddListener(engine::Bind(
            this, [this](const match::MatchResultVO& completed, const std::shared_ptr<player::MatchReward>& reward) {
                result = completed.GetMatchResult();
                record = completed.replayData;
                wasPaid = reward != nullptr;
            }));
    }

    std::vector<std::int64_t> hashes;         // of each tick, and of the end
    std::vector<std::pair<int, int>> emotes;  // player and emote
    std::optional<match::EMatchResults> result;
    std::shared_ptr<player::MatchData> record;
    bool wasPaid = false;
};

inline bool IsMatchRunning() {
    return core::GlobalContext::Models().HasBinding<match::MatchStateModel>() &&
           GetModel<match::MatchStateModel>()->isMatchRunning;
}

// Watches a replay to its end, with a finger that keeps trying to play along.
inline std::unique_ptr<MatchCourse> Watch(Devices& devices, std::shared_ptr<const player::MatchData> match,
                                          const PlayReplayArgs& args = {}, double frameSeconds = 0.1) {
    auto course = std::make_unique<MatchCourse>();
    match::Finger finger(9);
    GetSignal<PlayReplaySignal>().Dispatch(match, args);
    for (double time = 0; !course->result && time < 400; time += frameSeconds) {
        devices.Frames(1, frameSeconds);
        if (IsMatchRunning()) finger.Move();
    }
    devices.Frames(2);  // for the report that it was watched
    return course;
}

// Two people have played a short match with their fingers, and shown an emote each. A third device is the current one.
class RecordedMatch : public pvp::TwoPlayers {
public:
    explicit RecordedMatch(const std::function<void(pvp::TwoPlayers&)>& disturb = nullptr)
        : TwoPlayers({.healthShare = 0.15f}) {
        devices.Use(persons[0].device);
        played = std::make_unique<MatchCourse>();
        for (pvp::Person& person : persons) {
            PassUntil(person, pvp::EPhase::Play);
            Pass(2);
            devices.Use(person.device);
            const auto& emotes = player::Database().emoteDatabase.emotes;
            GetSignal<match::RequestMatchEmoteSignal>().Dispatch(emotes.at(&person - persons.data())->Id());
        }
        if (disturb) disturb(*this);
        PassUntil(persons[0], pvp::EPhase::Over);
        Pass(1);
        devices.Use(persons[0].device);
        firstTag = player::LocalUser().playerTag;
        viewer = &devices.Add();
        viewerId = devices.Login().playerId.id;
    }

    // As the lists have it.
    std::shared_ptr<player::MatchData> WithoutReplay() const {
        const auto match = std::make_shared<player::MatchData>(*played->record);
        match->replay = nullptr;
        return match;
    }
    std::shared_ptr<player::MatchData> Fetch() {
        return devices.Await(
            backend::GetMatchBackendRequest::SendRequest(played->record->id, played->record->version, false));
    }

    std::unique_ptr<MatchCourse> played;  // on the first device
    std::string firstTag, viewerId;
    TestDevice* viewer;
};

}
