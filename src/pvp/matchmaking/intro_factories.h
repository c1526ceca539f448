/*
 * Lets code choose the intro view of a search ahead of time, without creating it yet. A factory
 * takes its content in the constructor and keeps it in const members, and Build later combines it
 * with the database and container that are passed in. Build is const, so one factory can create
 * several views.
 */
#pragma once

#include <memory>
#include <string>

#include "ui/localization/localized_text.h"

namespace quintara::engine {
// Declarations are enough here, because clans are held by pointer and the other types by
// reference.
class SceneObject;
}
namespace quintara::player {
struct EventAppearanceDefinition;
class Clan;
}

namespace quintara::pvp {

class MatchmakingIntro;
struct MatchmakingIntroDatabase;

// Creates the view that the matchmaking dialog shows during its search.
class IMatchmakingIntroFactory {
public:
    // Lets a factory be destroyed through a pointer to this interface.
    virtual ~IMatchmakingIntroFactory() = default;
    virtual MatchmakingIntro& Build(const MatchmakingIntroDatabase& database, engine::SceneObject& container) const = 0;
};

class DefaultMatchmakingIntroFactory : public IMatchmakingIntroFactory {
public:
    explicit DefaultMatchmakingIntroFactory(ui::SharedText headerText) : headerText(std::move(headerText)) {}
    MatchmakingIntro& Build(const MatchmakingIntroDatabase& database, engine::SceneObject& container) const override;

private:
    const ui::SharedText headerText;
};

class FriendMatchmakingIntroFactory : public IMatchmakingIntroFactory {
public:
    explicit FriendMatchmakingIntroFactory(std::string friendTag = {}) : friendTag(std::move(friendTag)) {}
    MatchmakingIntro& Build(const MatchmakingIntroDatabase& database, engine::SceneObject& container) const override;

private:
    const std::string friendTag;  // empty if the match is open to all friends
};

class ClanTrainingMatchmakingIntroFactory : public IMatchmakingIntroFactory {
public:
    explicit ClanTrainingMatchmakingIntroFactory(std::shared_ptr<const player::Clan> clan) : clan(std::move(clan)) {}
    MatchmakingIntro& Build(const MatchmakingIntroDatabase& database, engine::SceneObject& container) const override;

private:
    const std::shared_ptr<const player::Clan> clan;
};

class GameEventMatchmakingIntroFactory : public IMatchmakingIntroFactory {
public:
    explicit GameEventMatchmakingIntroFactory(const player::EventAppearanceDefinition& appearance)
        : appearance(appearance) {}
    MatchmakingIntro& Build(const MatchmakingIntroDatabase& database, engine::SceneObject& container) const override;

private:
    // Neither owned nor copied: the definition must outlive the factory, as Build reads it later.
    const player::EventAppearanceDefinition& appearance;
};

}
