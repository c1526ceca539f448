/*
 * Declares a dialog for a single event level and the context that selects it. SetData loads an
 * event and a level together; `event`, `shownState` and `targetLevel` are replaced as a set and
 * reset together when the dialog closes. The listeners for status and end signals therefore check
 * `event` before they use it.
 */
#pragma once

#include <memory>

#include "engine/ui/layout/layout_element.h"
#include "meta/events/game_event_signals.h"
#include "meta/events/game_event_state.h"
#include "toolbox/layout/list_layouts.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/scrolling.h"

namespace quintara::meta {

class EventLevelDialog;
class LabelWithCurrencyButton;
class ScoreWidget;
class SpellbookInfoWidget;

struct EventLevelDialogContext : ui::DialogContext<EventLevelDialog> {
    EventLevelDialogContext(SharedEvent event, int level) : event(std::move(event)), level(level) {}

    const SharedEvent event;  // a game event
    const int level;          // from 0
};

// Shows the rewards of one level of a game event. The player can buy the level here if it is the next one.
class EventLevelDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<EventLevelDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void SetData(SharedEvent newEvent, int level);
    void ShowUpcomingLevel();
    // Needs `targetLevel` to be set. It's called from SetData and again when the event's status
    // changes.
    void UpdateUnlockLevel();
    // Takes the rewards by reference and keeps pointers to them in the cells, so don't pass a
    // temporary vector.
    void SetRewards(const std::vector<EventReward>& rewards);
    void OnUnlockLevelClicked();
    void OnRewardClicked(const EventReward& reward);
    void OnInfoClicked(const EventReward& reward, engine::Vector2 position);
    void OnEventPassChanged(bool hasPass);
    void OnEventStatusChanged(const SharedEvent& changed, EEventStatus status);
    void OnEventEnded(const SharedEvent& ended);

    float heightPerReward = 150, maxHeight = 600;  // of the list of rewards; it scrolls above `maxHeight`
    engine::Ref<ui::LocalizedTextComponent> levelTxt;
    engine::Ref<toolbox::DynamicListLayout> rewardList;
    engine::Ref<engine::LayoutElement> rewardListSize;
    engine::Ref<ui::ScrollRectScroller> scrollRect;
    engine::Ref<LabelWithCurrencyButton> unlockLevelButton;
    engine::Ref<engine::SceneObject> unlockLevelContainer, levelContainer;
    engine::Ref<ScoreWidget> scoreWidget;
    engine::Ref<SpellbookInfoWidget> infoWidget;

    SharedEvent event;
    std::shared_ptr<const GameEventState> shownState;  // keeps `targetLevel` alive
    // Points into the levels of `shownState` and is null when no level is loaded.
    const EventLevelState* targetLevel = nullptr;
};

}
