#pragma once

#include "engine/animation/animator.h"
#include "engine/event.h"
#include "toolbox/animation/animation_events.h"
#include "ui/dialogs/input_observer.h"
#include "ui/widgets/awidget.h"

namespace quintara::ui {

// Shows and hides the widget beside it. The plain one switches the object on and off.
class WidgetVisualizer : public engine::Component {
public:
    static void Describe(engine::Description<WidgetVisualizer>& d);

    virtual bool IsVisible() const;
    virtual void Show(bool instant);
    virtual void Hide(bool instant);
    virtual void HideAndAnimateShow();  // from hidden, whatever it was
};

// The visualizer of a widget, a plain one when it has none.
WidgetVisualizer& GetWidgetVisualier(AWidget& widget);
template<class T> T* GetWidgetVisualier(AWidget& widget) { return dynamic_cast<T*>(&GetWidgetVisualier(widget)); }

inline void Show(AWidget& widget, bool instant) { GetWidgetVisualier(widget).Show(instant); }
inline void Hide(AWidget& widget, bool instant) { GetWidgetVisualier(widget).Hide(instant); }

// Leaves it to an animator with the bools "Animate" and "IsVisible" and the states "Show", "Visible", "Hide" and
// "Hidden". Stands beside the animator.
class AnimatedWidgetVisualizer : public WidgetVisualizer, public toolbox::IAnimationStateEventListener {
public:
    static void Describe(engine::Description<AnimatedWidgetVisualizer>& d);

    bool IsVisible() const override { return isVisible; }  // what was last asked for
    bool IsCompletelyVisible();
    void Show(bool instant) override { SetVisible(true, instant); }
    void Hide(bool instant) override { SetVisible(false, instant); }
    void HideAndAnimateShow() override;
    void OnStateEventOccured(toolbox::EAnimatorStateEventTypes eventType, int stateHash) override;

protected:
    void OnCreated() override { isVisible = true; }
    virtual void OnShowFinished() {}
    virtual void OnHideFinished() {}
    void HideNow(bool instant);  // lets the animator follow within the call

private:
    engine::Animator& GetAnimator();
    void SetVisible(bool value, bool instant);

    engine::Ref<engine::Animator> animator;  // by default that of the own object
    bool isVisible = false;
};

// For small popups, tooltips and menus that open over a screen. It belongs to the anchor for which it was opened, a
// button for example, and closes when the player touches something else.
class PopupWidgetVisualizer : public AnimatedWidgetVisualizer, public IPopup {
public:
    static void Describe(engine::Description<PopupWidgetVisualizer>& d);

    // Hides it when it is open for this anchor. Does nothing when it is open for another one.
    void Show(const engine::Living* anchor, bool instant = false);
    void Toggle(const engine::Living* anchor);
    bool IsVisible() const override { return AnimatedWidgetVisualizer::IsVisible(); }
    void Hide(bool instant) override;

    engine::Event<> OnClosePopup;   // it is hidden now
    bool DisableListening = false;  // then touches leave it open

protected:
    void OnHideFinished() override;
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    using AnimatedWidgetVisualizer::Show;
    void OnInput(const InputEvent& event);

    EInputPhases closeInputPhase = EInputPhases::Finished;
    bool closeAlways = true;  // also when it is touched itself
    bool instantPopUpHide = false;
    bool startClosed = true;

    int lastUsedInputVersion = -1;  // of the press that opened or closed it
    engine::LifeToken anchor;
};

}
