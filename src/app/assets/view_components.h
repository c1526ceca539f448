#pragma once

#include <vector>

#include "app/services/action_event.h"
#include "engine/curve.h"
#include "engine/scene_object.h"
#include "engine/signal.h"
#include "ui/dialogs/adialog.h"

namespace quintara::app {

// Gives its object the scale that was authored for a screen of this shape, or nearly this one.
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

// Makes its place known to core::PivotDatabase.
class PivotComponent : public engine::Component {
public:
    static void Describe(engine::Description<PivotComponent>& d);

protected:
    void OnCreated() override;

private:
    std::string pivotName;
};

// Tells of the clicks on the button beside it.
class QuintaraButton : public engine::Component {
public:
    static void Describe(engine::Description<QuintaraButton>& d) { d.Base<Component>(); }
    engine::Signal<ActionEvent> OnActionEvent;

protected:
    void OnStarted() override;

private:
    void OnClick() { OnActionEvent.Dispatch({EActionEvent::ButtonClicked}); }
};

// Moves a panel in an arc.
class MoveUiPanelComponent : public engine::Component {
public:
    static void Describe(engine::Description<MoveUiPanelComponent>& d);

    void Init(engine::Vector2 startPosition, engine::Vector2 targetPosition);  // in the world
    void Init(const engine::Transform& startPosition);                         // from there to where it stands

private:
    engine::Routine MoveHereFrom(engine::Ref<const engine::Transform> start);
    engine::Routine Move(engine::Vector3 start, engine::Vector3 target);

    engine::Curve DistanceCurve;  // both over 0 to 1
    engine::Curve MoveUpCurve;
    float MoveUpDistance = 0;
    float Duration = 0;
};

// Lies over the screen while the game waits for the backend. The player cannot close it, and it is not there any more
// when its scene comes back.
class OverlayDialog : public ui::ADialog {
public:
    static void Describe(engine::Description<OverlayDialog>& d) { d.Base<ADialog>(); }
    OverlayDialog() { isFullscreen = canBeRecovered = false; }

protected:
    void OnBackButtonPressed() override {}
};

}
