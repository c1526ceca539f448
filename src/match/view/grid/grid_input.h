#pragma once

#include <optional>

#include "engine/ui/canvas.h"
#include "engine/ui/input/pointer.h"
#include "match/engine/spell_chain.h"
#include "match/grid/grid_coordinates.h"

namespace quintara::match {

class GridVisualizer;
class MatchInputService;

// Makes match actions of touches on cards. The match knows nothing else of the player's hands.
class GridSelectionManager : public engine::Component {
public:
    static void Describe(engine::Description<GridSelectionManager>& d);

    // The finger comes to a cell; false when there is nothing to touch.
    bool UserActionDown(GridCoordinates cell);
    void UserActionUp();
    void UserActionMultiTap(GridCoordinates cell);

protected:
    void OnCreated() override;

private:
    void OnMatchStarted();
    GridEntry* GetTouchableEntry(GridCoordinates cell) const;  // null while its view is still on its way
    void RefuseStart(const GridEntry& entry);
    void PredictSelection(const SpellChain& chain, GridEntry& entry);  // the finger was too fast for one cell

    float maximalSelectionDistance = 1;
    bool isGridSpellDetailsEnabled = true;  // a lesson may forbid them for the match

    QuintaraPlayer* localPlayer = nullptr;
    GameGrid* grid = nullptr;
    engine::Ref<GridVisualizer> gridVisualizer;
    bool startedWithInvalidEntry = false;  // then the rest of the touch does nothing
};

// Follows one finger over the cells of the local grid, from the start of the match to its end. Its object lies over the
// grid and takes the touches.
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

    float maxDoubleClickDuration = 0.25f;  // in seconds, from one touch to the next
    engine::Ref<GridSelectionManager> selectionManager;

    engine::Ref<GridVisualizer> gridVisualizer;  // while the match runs
    std::optional<int> finger;                   // by the id of its pointer
    GridCoordinates currentFocusCoordinate = GridCoordinates::Undefined;
    double lastPointerDownTime = -1;
    GridCoordinates lastPointerDownCell = GridCoordinates::Undefined;
    int tapCount = 0;  // quick taps on one card, after the first. They link it only when the finger slides on.
};

// The device answers to each change of the chain.
class MatchHapticFeedbackController : public engine::Component {
public:
    static void Describe(engine::Description<MatchHapticFeedbackController>& d) { d.Base<Component>(); }

protected:
    void OnCreated() override;
};

// Hides what the player needs for his input when the match wants it.
class MatchInputUIController : public engine::Component {
public:
    static void Describe(engine::Description<MatchInputUIController>& d);

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::CanvasGroup> canvasGroup;
};

}
