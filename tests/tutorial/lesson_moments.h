/*
 * Runs a lesson through a list of events and compares its readiness after each one. `Expect` logs
 * in once per lesson, applies a moment to that user and asks `ReadinessOf`; the effects of the
 * moments add up until the next lesson starts afresh. The hero helpers look up the local user, so
 * they need a login first.
 */
#pragma once

#include "backend/devices.h"
#include "match/spells/owned_spell.h"
#include "player/game_database.h"
#include "tutorial/tutorial_sequence_definition.h"

namespace quintara::tutorial {

enum class EReadiness { Waits, Ready, Skipped };

// A series of events for a new player, with the expected state of the lesson after each.
struct LessonMoments {
    struct Moment {
        std::function<void(player::User& user)> happens;
        EReadiness expected;
    };

    std::string lesson;
    std::vector<Moment> moments;
};

// Asks the lesson in the same order as `MenuTutorialController`.
inline EReadiness ReadinessOf(const std::string& lesson) {
    const auto& definition =
        engine::The<engine::Assets>().Load<AMainMenuTutorialSequenceDefinition>("tutorial/lessons/" + lesson);
    // Being skipped wins: a lesson that is both over and ready to start counts as `Skipped`.
    if (definition.CanBeSkipped()) return EReadiness::Skipped;
    return definition.IsReadyToStart() ? EReadiness::Ready : EReadiness::Waits;
}

inline void Expect(const std::vector<LessonMoments>& cases) {
    for (const auto& each : cases) {
        Devices devices;
        player::User& user = devices.Login();
        for (std::size_t i = 0; i < each.moments.size(); ++i) {
            each.moments[i].happens(user);
            EXPECT_EQ(ReadinessOf(each.lesson), each.moments[i].expected) << each.lesson << ", moment " << i + 1;
        }
    }
}

inline player::Hero& Bram() { return *player::LocalUser().heroStorage.GetHero(1); }
inline player::Hero& Maren() { return *player::LocalUser().heroStorage.GetHero(2); }

inline void GoTo(player::User& user, int areaId, int stageId, int points = 0) {
    user.areaDefinitionId.SetValue(areaId);
    user.stageDefinitionId.SetValue(stageId);
    // Without an argument the points go back to 0, so points from an earlier stage do not carry
    // over.
    user.stagePoints = points;
}

}
