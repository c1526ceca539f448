#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <vector>

#include "engine/routine.h"

namespace quintara::tutorial {

class TutorialController;

// A step of a tutorial. It is finished when its routine ends.
class ITutorialStep : public virtual engine::Living {
public:
    virtual engine::Routine Execute(TutorialController& controller) = 0;
};

using SharedTutorialStep = std::shared_ptr<ITutorialStep>;

// Locks or unlocks something, such as swiping through the main menu. When a tutorial ends, the controller releases all
// locks that it still holds.
using TutorialLock = void (*)(const engine::Living& anchor, bool isLocked);

// The steps of a tutorial, in order. All of them are created before the first one runs. Code that depends on the state
// of the game at a later moment must therefore be a step, too.
class TutorialSteps {
    std::vector<SharedTutorialStep> steps;

public:
    auto begin() const { return steps.begin(); }
    auto end() const { return steps.end(); }

    template<std::derived_from<ITutorialStep> Step, class... Arguments> void Add(Arguments&&... arguments) {
        steps.push_back(std::make_shared<Step>(std::forward<Arguments>(arguments)...));
    }
    void Add(SharedTutorialStep step) { steps.push_back(std::move(step)); }  // null is skipped
    void Add(const TutorialSteps& others) { steps.insert(steps.end(), others.begin(), others.end()); }

    void Do(std::function<void()> action);  // runs the action and continues at once
    void Wait(float seconds);
    void WaitUntil(std::function<bool()> condition);  // checked at once, and then in each frame
    void Lock(TutorialLock lock);
    void Unlock(TutorialLock lock);
};

}
