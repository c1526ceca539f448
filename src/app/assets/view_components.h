#pragma once

#include <vector>

#include "app/services/action_event.h"
#include "engine/curve.h"
#include "engine/scene_object.h"
#include "engine/signal.h"
#include "ui/dialogs/adialog.h"

namespace quintara::app {

// Scales its object by the factor that was authored for the aspect ratio nearest to that of the screen.
class AspectRatioScaler : public engine::Component {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        float Width = 0;
        float Height = 0;
        float ScaleFactor = 1;
    };

    static void Describe(engine::Description<AspectRatioScaler>& d);
    void Resize();

protected:
    void OnCreated() override { Resize(); }

private:
    std::vector<Entry> entries;
};

// Registers its position in core::PivotDatabase.
class PivotComponent : public engine::Component {
public:
    static void Describe(engine::Description<PivotComponent>& d);

protected:
    void OnCreated() override;

private:
    std::string pivotName;
};

// Raises a signal for each click on the button on its object.
class QuintaraButton : public engine::Component {
public:
    static void Describe(engine::Description<QuintaraButton>& d) { d.Base<Component>(); }
    engine::Signal<ActionEvent> OnActionEvent;

protected:
    void OnStarted() override;

private:
    void OnClick() { OnActionEvent.Dispatch({EActionEvent::ButtonClicked}); }
};

// Moves a panel along an arc.
class MoveUiPanelComponent : public engine::Component {
public:
    static void Describe(engine::Description<MoveUiPanelComponent>& d);

    void Init(engine::Vector2 startPosition, engine::Vector2 targetPosition);  // in world space
    void Init(const engine::Transform& startPosition);                         // from there to its current position

private:
    engine::Routine MoveHereFrom(engine::Ref<const engine::Transform> start);
    engine::Routine Move(engine::Vector3 start, engine::Vector3 target);

    engine::Curve DistanceCurve;  // both curves have a time from 0 to 1
    engine::Curve MoveUpCurve;
    float MoveUpDistance = 0;
    float Duration = 0;
};

// Covers the screen while the game waits for the backend. The player cannot close it. It is not restored when its scene
// is loaded again.
class OverlayDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<OverlayDialog>& d) { d.Base<ADialog>(); }
    OverlayDialog() { isFullscreen = canBeRecovered = false; }

protected:
    void OnBackButtonPressed() override {}
};

}
