#pragma once

#include "engine/component.h"

namespace quintara::ui {

// Moves straight in a random direction.
class RandomMovement : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<RandomMovement>& d) { d.Base<Component>(); }
    void OnFrame() override;

protected:
    void OnStarted() override;
};

// Colours a mesh by its height, from red (0) to green (1).
class RandomColor : public engine::Component {
public:
    static void Describe(engine::Description<RandomColor>& d) { d.Base<Component>(); }

protected:
    void OnStarted() override;
};

}
