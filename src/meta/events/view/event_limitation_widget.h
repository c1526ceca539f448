#pragma once

#include <optional>
#include <vector>

#include "engine/animation/animator.h"
#include "meta/events/event_limitation.h"
#include "toolbox/layout/list_layouts.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Shows one type of limitation. This class serves those without a counter: what they show is authored.
class BaseEventLimitationWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<BaseEventLimitationWidget>& d);

    EEventLimitationType LimitationType() const { return limitationType; }
    void RegisterHandler(LimitationHandler* newHandler);  // one of another type, or null, leaves it without
    void DeregisterHandler() { RegisterHandler(nullptr); }

    void SetState(const EventLimitationState& newState);
    float TransitionToState(const EventLimitationState& newState);  // returns how long it takes, in seconds
    void UpdateInterface();

protected:
    void DestroyWidget() override { DeregisterHandler(); }

    virtual void AttachTo(LimitationHandler&) {}
    virtual void DetachFrom(LimitationHandler&) {}
    virtual void UpdateUI(LimitationHandler&) {}
    virtual engine::Routine Transit(int oldCount, int newCount);
    virtual float TransitionDuration(int /*change*/) const { return 0; }

    engine::Ref<LimitationHandler> handler;  // ends with its event

private:
    EEventLimitationType limitationType = EEventLimitationType::NONE;
    std::optional<EventLimitationState> state;
    engine::RoutineHandle activeTransition;
};

// The lives that the player has, and when he gets the next one.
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
    bool hasChanged = false;  // the change is still to be animated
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
    bool ModifyCell(int index, bool isConsumed);  // returns whether that changes it

    engine::Ref<toolbox::DynamicLayout> list;
    float transitPostInitDelay = 0.2f, transitPostTryModifyDelay = 0.15f;  // in seconds
};

// Shows how often the player can play a game event: of its widgets the one for the type of the limitation.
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
