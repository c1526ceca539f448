#pragma once

#include <unordered_map>

#include "engine/math.h"
#include "engine/scene_object.h"
#include "engine/signal.h"

namespace quintara::ui {

enum class EInputPhases { Started, Finished };

struct InputEvent {
    int id;  // id of the press
    int inputVersion;
    EInputPhases phase;
    engine::Vector2 position;                 // on the screen, in pixels
    engine::Ref<engine::SceneObject> target;  // the foremost object at this position

    // True for the object and everything below it; false if the object is hidden.
    bool IsOver(const engine::SceneObject& object) const;
};

// Reports every press on the screen, whatever it hits, including the other mouse buttons. Popups and tooltips use it to
// close when the player touches something else: engine::The<InputObserver>().
//
// Buttons are told of a press before these listeners. A popup that a button has opened must not close at the same
// press. To recognise it, both events of a press have the version that GetInputVersion returned when the button was
// told.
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
    std::unordered_map<int, int> pressIds;  // by pointer; the other mouse buttons have negative ids
    int nextId = 1;
    int inputVersion = 0;
};

// A small panel in front of a dialog. While it is open, the back key closes it instead of the dialog.
class IPopup {
public:
    virtual ~IPopup() = default;
    virtual bool IsVisible() const = 0;
    virtual void Hide(bool instant) = 0;
};

}
