#pragma once

#include <string>

#include "engine/animation/animator.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input/pointer.h"
#include "tutorial/target_context_panel.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::tutorial {

// Covers the whole screen and blocks all touches except those on its targets.
class TutorialMaskedClickPanel : public engine::Component, public engine::ITouchFilter {
public:
    static void Describe(engine::Description<TutorialMaskedClickPanel>& d) { d.Base<Component>(); }

    void SetTargets(const TutorialUiContextPanelScript& value) { targets = &value; }
    bool HasTargets() const { return static_cast<bool>(targets); }
    void SetOpenings(const TutorialUiContextPanelScript& value) { openings = &value; }  // never keeps taps on these

    // Before this call, all touches are blocked. With `keepsAllTaps`, taps are still counted but don't reach what is
    // behind the panel.
    void Unlock(bool keepsAllTaps);
    void ListenToBackKey(std::function<void()> action);  // the key then counts as a press, too

    // Whether this has happened since `Unlock`. Without targets, a press counts as a tap, too.
    bool WasPressed() const { return wasPressed; }
    bool WasTapped() const { return wasTapped; }

    bool AcceptsTouch(engine::Vector2 screenPoint) override;

protected:
    void OnCreated() override;

private:
    void OnPressed(const engine::Pointer& pointer);
    void OnReleased(const engine::Pointer& pointer);
    bool Counts(engine::Vector2 screenPoint) const;

    bool isLocked = true, keepsTaps = false;
    bool wasPressed = false, wasTapped = false;
    engine::Ref<const TutorialUiContextPanelScript> targets, openings;
};

// The panel of a guided step. It places its texts so that they don't cover what the context panel points at.
//
// It hides while a popup is open, and when its target has been missing for some seconds. Otherwise a player could be
// stuck if the lesson goes another way than planned.
class TutorialUIPanelScript : public engine::Component, public engine::ILatePerFrame {
public:
    static void Describe(engine::Description<TutorialUIPanelScript>& d);

    TutorialMaskedClickPanel& ClickableAreaMask() const { return *clickableAreaMask; }
    void Unlock(bool endsWithAnyTap);
    TutorialUiContextPanelScript& SetContextPanel(const TutorialUiContextPanelScript& panelTemplate);
    void ShowText(const std::string& hint);  // see GuidedUi
    void ShowImage(const engine::SceneObject& imageTemplate);

    bool HasLostItsTarget() const { return SecondsWithoutTarget() > 10; }  // it probably won't come back

    void OnLateFrame() override;

protected:
    void OnCreated() override;

private:
    bool MustStepAside();
    double SecondsWithoutTarget() const;
    void PlaceTexts();

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<TutorialMaskedClickPanel> clickableAreaMask;
    engine::Ref<engine::Transform> contextInfoPanel;
    engine::Ref<engine::Transform> textBox;  // contains the texts and the image
    engine::Ref<ui::LocalizedTextComponent> headlineText, textText;
    engine::Ref<engine::Transform> imagePanel;
    engine::Ref<engine::SceneObject> continueHint;  // shown if any tap continues

    engine::Ref<TutorialUiContextPanelScript> contextPanel;
    double lastPointingTime = 0;
};

}
