#pragma once

#include <optional>
#include <vector>

#include "engine/animation/animator.h"
#include "meta/events/event_limitation.h"
#include "toolbox/layout/list_layouts.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Shows one type of limitation. The base class is for types without a counter, and only shows authored content.
class BaseEventLimitationWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<BaseEventLimitationWidget>& d);

    EEventLimitationType LimitationType() const { return limitationType; }
    void RegisterHandler(LimitationHandler* newHandler);  // a handler of another type counts as null
    void DeregisterHandler() { RegisterHandler(nullptr); }

    void SetState(const EventLimitationState& newState);
    float TransitionToState(const EventLimitationState& newState);  // returns its duration in seconds
    void UpdateInterface();

protected:
    void DestroyWidget() override { DeregisterHandler(); }

    virtual void AttachTo(LimitationHandler&) {}
    virtual void DetachFrom(LimitationHandler&) {}
    virtual void UpdateUI(LimitationHandler&) {}
    virtual engine::Routine Transit(int oldCount, int newCount);
    virtual float TransitionDuration(int /*change*/) const { return 0; }

    engine::Ref<LimitationHandler> handler;  // destroyed with its event

private:
    EEventLimitationType limitationType = EEventLimitationType::NONE;
    std::optional<EventLimitationState> state;
    engine::RoutineHandle activeTransition;
};

// Shows the player's lives, and when the next one comes.
class LifeEventLimitationWidget : public BaseEventLimitationWidget {
public:
    static void Describe(engine::Description<LifeEventLimitationWidget>& d);

protected:
    void AttachTo(LimitationHandler& lives) override;
    void DetachFrom(LimitationHandler& lives) override;
    void UpdateUI(LimitationHandler&) override { UpdateTexts(); }

private:
    void UpdateTexts();
    void OnLivesChanged(int, int) { UpdateTexts(); }
    void OnCooldownUpdated(engine::TimeSpan) { UpdateTexts(); }

    engine::Ref<ui::LocalizedTextComponent> maxLivesTxt, currentLivesTxt, cooldownTxt;
};

struct EventPlayTryData {
    bool isConsumed = false;
    bool hasChanged = false;  // the next update animates the change
};

class EventPlayTryCellRenderer : public toolbox::DynamicCellRenderer<EventPlayTryData> {
public:
    static void Describe(engine::Description<EventPlayTryCellRenderer>& d);

protected:
    void OnEnabled() override { UpdateData(); }  // an inactive animator forgets its parameters
    void OnDataUpdated() override;

private:
    engine::Ref<engine::Animator> animator;
};

// One mark for each try. Used ones are crossed out, one after the other.
class TriesEventLimitationWidget : public BaseEventLimitationWidget {
public:
    static void Describe(engine::Description<TriesEventLimitationWidget>& d);

protected:
    void AttachTo(LimitationHandler& tries) override { ShowTries(tries.left.currentStackCount.Value()); }
    void UpdateUI(LimitationHandler& tries) override;
    engine::Routine Transit(int oldCount, int newCount) override;
    float TransitionDuration(int change) const override {
        return transitPostInitDelay + transitPostTryModifyDelay * static_cast<float>(std::abs(change));
    }

private:
    int CountConsumed(int remaining) const { return handler->definition.maxCount - remaining; }
    void ShowTries(int remaining);
    bool ModifyCell(int index, bool isConsumed);  // returns whether the cell has changed

    engine::Ref<toolbox::DynamicLayout> list;
    float transitPostInitDelay = 0.2f, transitPostTryModifyDelay = 0.15f;  // in seconds
};

// Shows how often the player can play a game event, with the widget for the event's type of limitation.
class EventLimitationWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<EventLimitationWidget>& d);

    void SetLimitation(LimitationHandler* handler);  // null: the event has ended
    void SetState(const EventLimitationState& state);
    float TransitionToState(const EventLimitationState& state);
    void UpdateUI();

protected:
    void InitializeWidget() override;

private:
    void UpdateActiveWidget(EEventLimitationType type);

    std::vector<engine::Ref<BaseEventLimitationWidget>> widgets;
    engine::Ref<BaseEventLimitationWidget> activeWidget;
};

}
