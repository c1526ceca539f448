/*
 * Puts the intro view for a kind of match into the dialog's container: each Build picks one
 * original from the database and passes it with the factory's stored subject to BuildIntro, which
 * returns the new copy.
 */
#include "pvp/matchmaking/intro_factories.h"

#include "pvp/matchmaking/matchmaking_intros.h"

namespace quintara::pvp {

namespace {

// Copies the original below the container and calls Setup while the concrete type is still known,
// because callers get only the MatchmakingIntro base. That type's Setup must accept the factory's
// subject.
template<class Intro, class Subject> MatchmakingIntro& BuildIntro(const engine::Ref<Intro>& original,
                                                                  engine::SceneObject& container,
                                                                  const Subject& subject) {
    Intro& intro = engine::Instantiate(*original, &container);
    intro.Setup(subject);
    return intro;
}

}

MatchmakingIntro& DefaultMatchmakingIntroFactory::Build(const MatchmakingIntroDatabase& database,
                                                        engine::SceneObject& container) const {
    return BuildIntro(database.defaultIntro, container, headerText);
}

MatchmakingIntro& FriendMatchmakingIntroFactory::Build(const MatchmakingIntroDatabase& database,
                                                       engine::SceneObject& container) const {
    return BuildIntro(database.friendIntro, container, friendTag);
}

MatchmakingIntro& ClanTrainingMatchmakingIntroFactory::Build(const MatchmakingIntroDatabase& database,
                                                             engine::SceneObject& container) const {
    // The clan is dereferenced, so the factory needs a non-null pointer.
    return BuildIntro(database.clanIntro, container, *clan);
}

MatchmakingIntro& GameEventMatchmakingIntroFactory::Build(const MatchmakingIntroDatabase& database,
                                                          engine::SceneObject& container) const {
    return BuildIntro(database.eventIntro, container, appearance);
}

}
