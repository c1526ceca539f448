#pragma once

#include <deque>
#include <memory>

#include "engine/animation/animator.h"
#include "meta/events/game_event_signals.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Shows the points that the player scores in game events during a match, one entry at a time. Points for the same
// action are added to the entry that is already shown. The animator needs a trigger "Show" and a final state "Hidden".
class MatchGameEventScoreWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<MatchGameEventScoreWidget>& d);

protected:
    void InitializeWidget() override;

private:
    void PlayScoring(const GameEventScoring& scoring);
    void OnHidden();
    void ShowFirst();

    engine::Vector2 rotation{-5, 5};  // a random angle between these, in degrees
    engine::Ref<engine::Transform> rotationNode;
    engine::Ref<engine::Animator> animator;
    engine::Ref<ui::LocalizedTextComponent> scoreTxt, descTxt;

    const std::shared_ptr<ui::LocalizedNumber> scoreText = std::make_shared<ui::LocalizedNumber>(0, true);
    std::deque<GameEventScoring> scorings;  // the first one is shown
};

}
