/*
 * Checks how live events age by their own timers and how the event service merges lists from the
 * backend. Time passes only when a test advances it, which makes each change of status
 * reproducible. A list is applied with a handle that was registered beforehand, and the age of
 * that handle decides whether its records may still change an event.
 */
#include "meta/events/event_service.h"

#include <gmock/gmock.h>

#include "player/player_world.h"

namespace quintara::meta {
namespace {

using testing::ElementsAre;

class LiveEvents : public testing::Test, public player::PlayerWorld {
protected:
    static EventFactory Seasons() {
        EventFactory factory;
        factory.RegisterParser(EEventTypes::SeasonEvent, std::make_unique<SeasonEventParser>());
        return factory;
    }
    static backend::BackendEvent Season(std::string uid, float secondsLeft) {
        // The season runs from now on, and its end and its death fall on the same moment.
        return {uid, uid, "Endgame", secondsLeft, 0, secondsLeft, true};
    }

    EventService service{Seasons()};
};

TEST_F(LiveEvents, RunThroughTheirPhasesByTheirOwnCountdown) {
    using enum EEventStatus;
    // When the end and the death coincide, as in the second row, the finished phase is skipped. An
    // event whose times have all passed goes straight to dead, and one without a lifetime ignores
    // its end and keeps running.
    const struct {
        bool hasLifeTime;
        float untilStart, untilEnd, untilDead;
        std::vector<EEventStatus> statuses;
    } cases[] = {
        {true, 2, 4, 6, {Scheduled, Running, Finished, Dead}},
        {true, 0, 4, 4, {Running, Dead}},
        {true, -5, -1, -1, {Dead}},
        {false, 2, 0, 0, {Scheduled, Running}},
    };
    for (const auto& c : cases) {
        EventState event(c.hasLifeTime);
        std::vector<EEventStatus> statuses;
        event.OnStatusChanged.AddListener([&](EEventStatus status) { statuses.push_back(status); });
        event.SetData(c.untilStart, c.untilEnd, c.untilDead);
        for (int i = 0; i < 12; ++i) Pass(1);
        EXPECT_EQ(statuses, c.statuses);
    }
}

TEST_F(LiveEvents, OfASeasonHaveThePriorityOfTheirStatus) {
    // The season starts after 2 seconds, ends after 4 and is dead after 6, so nine steps of one
    // second show the priority of each status.
    service.UpdateEventList(service.RegisterCompleteUpdate(), {{"a", "a", "Endgame", 4, 2, 6, true}});
    const auto season = service.GetEventByUid("a");
    std::vector priorities{season->GetPriority()};
    for (int i = 0; i < 9; ++i) {
        Pass(1);
        if (season->GetPriority() != priorities.back()) priorities.push_back(season->GetPriority());
    }
    EXPECT_THAT(priorities, ElementsAre(3, 4, 5, 0));
    EXPECT_THROW(season->SetPriority(1), engine::Error);
}

TEST_F(LiveEvents, AStaleListChangesNoEventButEndsThoseThatItLacks) {
    backend::BackendEvent unreadable = Season("c", 100);
    // A month that is no number makes the record unreadable. It is left out, and the two others
    // are still taken in.
    unreadable.customParams = {{"month", "May"}};
    service.UpdateEventList(service.RegisterCompleteUpdate(), {Season("a", 100), Season("b", 100), unreadable});
    ASSERT_EQ(service.GetEvents().size(), 2u);
    const auto kept = service.GetEventByUid("a");

    const EventUpdateHandle stale = service.RegisterCompleteUpdate();
    // The clock moves on so that the single update of "a" is newer than the handle of the list.
    engine::The<engine::Clock>().Advance(0.1);
    service.CreateOrUpdateEvent(service.RegisterUpdate("a"), Season("a", 50));
    service.UpdateEventList(stale, {}, {EEventTypes::GameEvent});
    EXPECT_EQ(service.GetEvents().size(), 2u) << "seasons were not asked for";
    // The old list may not set "a" back from 50 to 99 seconds, but it still ends "b", which it
    // does not mention.
    service.UpdateEventList(stale, {Season("a", 99)});
    EXPECT_THAT(service.GetEvents(), ElementsAre(kept));
    EXPECT_EQ(kept->state.Timer().SecondsLeft(), 50);
}

}
}
