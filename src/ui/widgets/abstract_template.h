#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"

namespace quintara::ui {

// Passes parameters on to all animators that were active below it when it was created.
class AbstractTemplate : public engine::Component {
public:
    static void Describe(engine::Description<AbstractTemplate>& d);

    void Trigger(const std::string& id);
    void SetState(const std::string& id, bool isTrue);

protected:
    void OnCreated() override;

private:
    std::vector<engine::Ref<engine::Animator>> animationControllers;
};

}
