#pragma once

#include "engine/assets.h"
#include "meta/menu/main_dialog_contexts.h"
#include "ui/localization/localized_text_definition.h"

namespace quintara::match {
class GameModeDefinition;
}

namespace quintara::meta {

struct Event;

// What the play button of a game event does.
class ScoreResolverDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<ScoreResolverDefinition>& d);
    virtual void Resolve(const Event& event) const = 0;

    ui::LocalizedTextDefinition buttonText;
    int preFinishDisableDuration = 0;  // seconds before the event's end from which no match can start
};

// The player scores in normal play: the button opens a tab of the main dialog.
class MainDialogTabEventScoreResolverDefinition : public ScoreResolverDefinition {
public:
    static void Describe(engine::Description<MainDialogTabEventScoreResolverDefinition>& d);
    void Resolve(const Event& event) const override;

private:
    EMainDialogTabs tab = EMainDialogTabs::Map;
};

// The event has its own game mode: the button searches for an opponent.
class MatchmakingEventScoreResolverDefinition : public ScoreResolverDefinition {
public:
    static void Describe(engine::Description<MatchmakingEventScoreResolverDefinition>& d);
    void Resolve(const Event& event) const override;

private:
    const match::GameModeDefinition* gameMode = nullptr;
};

}
