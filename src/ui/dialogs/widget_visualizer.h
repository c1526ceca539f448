#pragma once

#include "engine/animation/animator.h"
#include "engine/event.h"
#include "toolbox/animation/animation_events.h"
#include "ui/dialogs/input_observer.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

// Shows and hides the widget on its object. This base class activates and deactivates the object.
class WidgetVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<WidgetVisualizer>& d);

    virtual bool IsVisible() const;
    virtual void Show(bool instant);
    virtual void Hide(bool instant);
    virtual void HideAndAnimateShow();  // hides it at once, then shows it with an animation
};

// Returns the visualizer of a widget. If it has none, a WidgetVisualizer is added.
WidgetVisualizer& GetWidgetVisualier(AWidget& widget);
template<class T> T* GetWidgetVisualier(AWidget& widget) { return dynamic_cast<T*>(&GetWidgetVisualier(widget)); }

inline void Show(AWidget& widget, bool instant) { GetWidgetVisualier(widget).Show(instant); }
inline void Hide(AWidget& widget, bool instant) { GetWidgetVisualier(widget).Hide(instant); }

// Uses the animator on its object, which needs the bools "Animate" and "IsVisible" and the states "Show", "Visible",
// "Hide" and "Hidden".
class AnimatedWidgetVisualizer : public WidgetVisualizer, public toolbox::IAnimationStateEventListener {
public:
    static void Describe(engine::Description<AnimatedWidgetVisualizer>& d);

    bool IsVisible() const override { return isVisible; }  // the requested state, even while the animation is running
    bool IsCompletelyVisible();
    void Show(bool instant) override { SetVisible(true, instant); }
    void Hide(bool instant) override { SetVisible(false, instant); }
    void HideAndAnimateShow() override;
    void OnStateEventOccured(toolbox::EAnimatorStateEventTypes eventType, int stateHash) override;

protected:
    void OnCreated() override { isVisible = true; }
    virtual void OnShowFinished() {}
    virtual void OnHideFinished() {}
    void HideNow(bool instant);  // updates the animator at once

private:
    engine::Animator& GetAnimator();
    void SetVisible(bool value, bool instant);

    engine::Ref<engine::Animator> animator;  // by default the one on its object
    bool isVisible = false;
};

// For small popups, tooltips and menus in front of a screen. A popup belongs to the anchor that has opened it, such as
// a button, and closes when the player touches something else.
class PopupWidgetVisualizer : public AnimatedWidgetVisualizer, public IPopup {
public:
    static void Describe(engine::Description<PopupWidgetVisualizer>& d);

    // If it is open for this anchor, it is hidden instead. If it is open for another one, nothing happens.
    void Show(const engine::Living* anchor, bool instant = false);
    void Toggle(const engine::Living* anchor);
    bool IsVisible() const override { return AnimatedWidgetVisualizer::IsVisible(); }
    void Hide(bool instant) override;

    engine::Event<> OnClosePopup;   // raised when it has been hidden
    bool DisableListening = false;  // if true, touches do not close it

protected:
    void OnHideFinished() override;
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    using AnimatedWidgetVisualizer::Show;
    void OnInput(const InputEvent& event);

    EInputPhases closeInputPhase = EInputPhases::Finished;
    bool closeAlways = true;  // also closes if the popup itself is touched
    bool instantPopUpHide = false;
    bool startClosed = true;

    int lastUsedInputVersion = -1;  // version of the press that opened or closed it last
    engine::LifeToken anchor;
};

}
