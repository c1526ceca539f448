#pragma once

#include <optional>

#include "engine/ui/canvas.h"
#include "engine/ui/input/pointer.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_coordinates.h"

namespace quintara::match {

class GridVisualizer;
class MatchInputService;

// Turns touches of cards into match actions. This is the only way in which touches affect the match.
class GridSelectionManager : public engine::Component {
public:
    static void Describe(engine::Description<GridSelectionManager>& d);

    // The finger has entered a cell. Returns false if there is nothing to touch.
    bool UserActionDown(GridCoordinates cell);
    void UserActionUp();
    void UserActionMultiTap(GridCoordinates cell);

protected:
    void OnCreated() override;

private:
    void OnMatchStarted();
    GridEntry* GetTouchableEntry(GridCoordinates cell) const;  // null while the card's view is still moving to its cell
    void RefuseStart(const GridEntry& entry);
    void PredictSelection(const SpellChain& chain, GridEntry& entry);  // adds the cell that a fast finger has skipped

    float maximalSelectionDistance = 1;
    bool isGridSpellDetailsEnabled = true;  // a tutorial lesson may disable them

    QuintaraPlayer* localPlayer = nullptr;
    GameGrid* grid = nullptr;
    engine::Ref<GridVisualizer> gridVisualizer;
    bool startedWithInvalidEntry = false;  // true: the rest of the touch is ignored
};

// Follows one finger over the cells of the local grid during the match. Its object covers the grid and receives the
// touches.
class GridInputManager : public engine::Component, public engine::IPointerPress, public engine::IPointerDrag {
public:
    static void Describe(engine::Description<GridInputManager>& d);

    void OnPointerDown(const engine::Pointer& pointer) override;
    void OnPointerUp(const engine::Pointer& pointer) override;
    void OnBeginDrag(const engine::Pointer&) override {}
    void OnDrag(const engine::Pointer& pointer) override;
    void OnEndDrag(const engine::Pointer&) override {}

protected:
    void OnStarted() override;

private:
    GridCoordinates GetCell(const engine::Pointer& pointer) const;

    float maxDoubleClickDuration = 0.25f;  // seconds between two touches
    engine::Ref<GridSelectionManager> selectionManager;

    engine::Ref<GridVisualizer> gridVisualizer;  // only set while the match runs
    std::optional<int> finger;                   // the id of its pointer
    GridCoordinates currentFocusCoordinate = GridCoordinates::Undefined;
    double lastPointerDownTime = -1;
    GridCoordinates lastPointerDownCell = GridCoordinates::Undefined;
    int tapCount = 0;  // quick taps on the same card after the first; they select it only if the finger then moves on
};

// Vibrates at each change of the chain.
class MatchHapticFeedbackController : public engine::Component {
public:
    static void Describe(engine::Description<MatchHapticFeedbackController>& d) { d.Base<Component>(); }

protected:
    void OnCreated() override;
};

// Hides the input controls while the match requests it.
class MatchInputUIController : public engine::Component {
public:
    static void Describe(engine::Description<MatchInputUIController>& d);

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::CanvasGroup> canvasGroup;
};

}
