#pragma once

#include <unordered_map>

#include "engine/math.h"
#include "engine/scene_object.h"
#include "engine/signal.h"

namespace quintara::ui {

enum class EInputPhases { Started, Finished };

struct InputEvent {
    int id;  // of the press
    int inputVersion;
    EInputPhases phase;
    engine::Vector2 position;                 // on the screen, in pixels
    engine::Ref<engine::SceneObject> target;  // the foremost object there

    bool IsOver(const engine::SceneObject& object) const;  // or something below it; never over a hidden one
};

// Tells of every press on the screen, whatever it hits, also of the mouse's other buttons. What closes at a touch
// elsewhere, as popups and tooltips do, listens here: engine::The<InputObserver>().
//
// Buttons hear of a press first. So that the same press doesn't close what it has opened, both its events carry one
// version: the one that GetInputVersion gave when the button was told.
class InputObserver : public virtual engine::Living {
public:
    InputObserver();

    bool CaptureInput = true;

    void AddListener(engine::Callback<InputEvent> listener) { eventSignal.AddListener(std::move(listener)); }
    void RemoveListener(const engine::Callback<InputEvent>& listener) { eventSignal.RemoveListener(listener); }
    int GetInputVersion() const { return inputVersion; }

private:
    void Process(float);
    void Follow(int pointer, bool isStart, engine::Vector2 position);
    void Propagate(int id, EInputPhases phase, engine::Vector2 position);

    engine::Signal<InputEvent> eventSignal{"InputObserver-Event"};
    std::unordered_map<int, int> pressIds;  // by pointer; those of the mouse's other buttons are below 0
    int nextId = 1;
    int inputVersion = 0;
};

// A small panel over a dialog. While one is open, the back key closes it instead of the dialog.
class IPopup {
public:
    virtual ~IPopup() = default;
    virtual bool IsVisible() const = 0;
    virtual void Hide(bool instant) = 0;
};

}
