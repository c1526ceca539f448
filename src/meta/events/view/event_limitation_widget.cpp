/*
 * Shows how many lives or tries are left for an event and animates changes in the number of tries.
 * EventLimitationWidget passes the handler to its widgets, each of which accepts only its own
 * limitation type, then shows the widget that matches the state's type and hides the one before.
 * The base class stores handler and state. Subclasses draw from the handler's live count, while
 * the counts of the old and new state are the start and end of a transition. Register a handler
 * before a transition, since without one nothing is drawn and the duration is 0.
 */
#include "meta/events/view/event_limitation_widget.h"

#include "meta/events/view/transit.h"
#include "ui/dialogs/widget_visualizer.h"

namespace quintara::meta {

using engine::Bind;
using engine::Description;

void BaseEventLimitationWidget::Describe(Description<BaseEventLimitationWidget>& d) {
    d.Base<AWidget>().Fields<&BaseEventLimitationWidget::limitationType>();
}

void BaseEventLimitationWidget::RegisterHandler(LimitationHandler* newHandler) {
    StopRoutine(activeTransition);
    // `handler` is emptied before detaching, so an update arriving meanwhile finds none. The old
    // listeners are removed even when the new handler is refused or is the same one, so none is
    // registered twice.
    if (const auto old = std::exchange(handler, nullptr)) DetachFrom(*old);
    if (!newHandler || newHandler->definition.limitationType != limitationType) return;
    handler = newHandler;
    AttachTo(*newHandler);
}

void BaseEventLimitationWidget::SetState(const EventLimitationState& newState) {
    if (newState.type != limitationType) return;
    state = newState;
    UpdateInterface();
}

void BaseEventLimitationWidget::UpdateInterface() {
    StopRoutine(activeTransition);
    if (handler && state) UpdateUI(*handler);
}

float BaseEventLimitationWidget::TransitionToState(const EventLimitationState& newState) {
    if (newState.type != limitationType) return 0;
    // Read before SetState overwrites it. Without an earlier state the transition starts at the
    // new count, a change of 0.
    const int oldCount = state ? state->count : newState.count;
    SetState(newState);
    if (!handler) return 0;
    activeTransition = StartRoutine(Transit(oldCount, newState.count));
    return TransitionDuration(newState.count - oldCount);
}

engine::Routine BaseEventLimitationWidget::Transit(int, int) { co_return; }

void LifeEventLimitationWidget::Describe(Description<LifeEventLimitationWidget>& d) {
    using D = LifeEventLimitationWidget;
    d.Base<BaseEventLimitationWidget>().Fields<&D::maxLivesTxt, &D::currentLivesTxt, &D::cooldownTxt>();
}

void LifeEventLimitationWidget::AttachTo(LimitationHandler& lives) {
    lives.left.cooldown.OnUpdated.AddListener(Bind<&LifeEventLimitationWidget::OnCooldownUpdated>(this));
    lives.left.currentStackCount.Subscribe(Bind<&LifeEventLimitationWidget::OnLivesChanged>(this));
    UpdateTexts();
}

void LifeEventLimitationWidget::DetachFrom(LimitationHandler& lives) {
    lives.left.cooldown.OnUpdated.RemoveListener(Bind<&LifeEventLimitationWidget::OnCooldownUpdated>(this));
    lives.left.currentStackCount.Unsubscribe(Bind<&LifeEventLimitationWidget::OnLivesChanged>(this));
}

void LifeEventLimitationWidget::UpdateTexts() {
    if (!handler) return;
    const player::StackingCooldown& left = handler->left;
    const int lives = left.currentStackCount.Value();
    currentLivesTxt->SetKey("label_currentLives_lifeEventLimitationWidget", lives);
    maxLivesTxt->SetKey("label_maxLives_lifeEventLimitationWidget", left.MaxStackCount());
    // Below the maximum the text shows the time left; at the maximum, the whole regeneration time.
    // With 5 of 5 lives and 1800 seconds that is 30 minutes.
    if (lives < left.MaxStackCount()) {
        cooldownTxt->SetKey("label_nextLife_lifeEventLimitationWidget",
                            ui::LocalizedTimerWithUnits(left.cooldown.TimeLeft(), 2));
    } else {
        const auto duration = engine::TimeSpan::FromSeconds(handler->definition.regenDurationInSeconds);
        cooldownTxt->SetKey("label_fullLives_lifeEventLimitationWidget", ui::LocalizedTimerWithUnits(duration, 1));
    }
}

void EventPlayTryCellRenderer::Describe(Description<EventPlayTryCellRenderer>& d) {
    d.Base<DynamicCellRenderer<EventPlayTryData>>().Fields<&EventPlayTryCellRenderer::animator>();
}

void EventPlayTryCellRenderer::OnDataUpdated() {
    animator->SetBool("IsConsumed", Data()->isConsumed);
    Transit(*animator, Data()->hasChanged);
}

void TriesEventLimitationWidget::Describe(Description<TriesEventLimitationWidget>& d) {
    using D = TriesEventLimitationWidget;
    d.Base<BaseEventLimitationWidget>().Fields<&D::list, &D::transitPostInitDelay, &D::transitPostTryModifyDelay>();
}

void TriesEventLimitationWidget::ShowTries(int remaining) {
    std::vector<std::shared_ptr<EventPlayTryData>> cells;
    for (int i = 0; i < handler->definition.maxCount; ++i)
        cells.push_back(std::make_shared<EventPlayTryData>(i < CountConsumed(remaining)));
    list->Model().SetCells(cells);
}

bool TriesEventLimitationWidget::ModifyCell(int index, bool isConsumed) {
    bool isChanged = false;
    list->Model().ModifyCell<EventPlayTryData>(index, [&](EventPlayTryData& data) {
        // Recomputed at every call, so a cell that changed last time loses its mark when it's
        // written again with the same value.
        isChanged = data.hasChanged = data.isConsumed != isConsumed;
        data.isConsumed = isConsumed;
        return true;
    });
    return isChanged;
}

void TriesEventLimitationWidget::UpdateUI(LimitationHandler& tries) {
    const int consumed = CountConsumed(tries.left.currentStackCount.Value());
    for (int i = list->Model().CellCount() - 1; i >= 0; --i) ModifyCell(i, i < consumed);
}

// Marks tries as used from the first to the last, and as available again from the last to the first.
engine::Routine TriesEventLimitationWidget::Transit(int oldCount, int newCount) {
    // UpdateUI has already drawn the live count, so the cells are rebuilt at the old count before
    // the change is played.
    ShowTries(oldCount);
    co_await engine::Seconds(transitPostInitDelay);
    const int total = list->Model().CellCount();
    // The handler can go away during a wait, and CountConsumed dereferences it.
    for (int step = 0; step < total && handler; ++step) {
        // With 5 tries, going from 3 left to 2 changes only cell 2. Going from 2 left to 4 runs
        // backwards and changes cell 2, then cell 1.
        const int index = newCount > oldCount ? total - 1 - step : step;
        const bool isChanged = ModifyCell(index, index < CountConsumed(newCount));
        // Unchanged cells cost no time, which keeps the run in step with TransitionDuration: 0.2 +
        // 0.15 = 0.35 seconds for one try at the defaults.
        if (isChanged) co_await engine::Seconds(transitPostTryModifyDelay);
    }
}

void EventLimitationWidget::Describe(Description<EventLimitationWidget>& d) {
    d.Base<AWidget>().Fields<&EventLimitationWidget::widgets>();
}

void EventLimitationWidget::InitializeWidget() {
    for (const auto& widget : widgets) ui::Hide(*widget, true);
}

void EventLimitationWidget::SetLimitation(LimitationHandler* handler) {
    for (const auto& widget : widgets) widget->RegisterHandler(handler);
}

void EventLimitationWidget::UpdateActiveWidget(EEventLimitationType type) {
    if (activeWidget) ui::Hide(*activeWidget, true);
    // The first widget of the type wins. If none matches, nothing is shown and transitions last 0
    // seconds.
    const auto found = std::ranges::find(widgets, type, [](const auto& widget) { return widget->LimitationType(); });
    activeWidget = found == widgets.end() ? nullptr : *found;
    if (activeWidget) ui::Show(*activeWidget, true);
}

void EventLimitationWidget::SetState(const EventLimitationState& state) {
    UpdateActiveWidget(state.type);
    if (activeWidget) activeWidget->SetState(state);
}

float EventLimitationWidget::TransitionToState(const EventLimitationState& state) {
    UpdateActiveWidget(state.type);
    return activeWidget ? activeWidget->TransitionToState(state) : 0;
}

void EventLimitationWidget::UpdateUI() {
    if (activeWidget) activeWidget->UpdateInterface();
}

}
