#pragma once

#include "engine/component.h"

namespace quintara::ui {

// Walks straight on, in a direction that it takes by chance.
class RandomMovement : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<RandomMovement>& d) { d.Base<Component>(); }
    void OnFrame() override;

protected:
    void OnStarted() override;
};

// Colours a mesh from red, at a height of 0, to green, at 1.
class RandomColor : public engine::Component {
public:
    static void Describe(engine::Description<RandomColor>& d) { d.Base<Component>(); }

protected:
    void OnStarted() override;
};

}
