#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <vector>

#include "engine/routine.h"

namespace quintara::tutorial {

class TutorialController;

// One thing that happens in a tutorial. It ends with its routine.
class ITutorialStep : public virtual engine::Living {
public:
    virtual engine::Routine Execute(TutorialController& controller) = 0;
};

using SharedTutorialStep = std::shared_ptr<ITutorialStep>;

// Withholds something from the player, such as swiping through the main menu, or gives it back. The controller unlocks
// what a tutorial has left locked, however that ends.
using TutorialLock = void (*)(const engine::Living& anchor, bool isLocked);

// What a tutorial does, in order. All steps are made before the first one runs, so what shall happen in between is a
// step, too, and asks for the state of the game only when it runs.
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

    void Do(std::function<void()> action);  // takes no time
    void Wait(float seconds);
    void WaitUntil(std::function<bool()> condition);  // asks at once, and then once a frame
    void Lock(TutorialLock lock);
    void Unlock(TutorialLock lock);
};

}
