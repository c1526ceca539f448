#pragma once

#include "engine/component.h"

namespace quintara::meta {

// A tool for authors: moves the scale that the objects below it share to its own object.
class Descaler : public engine::Component {
public:
    static void Describe(engine::Description<Descaler>& d);
    void Descale();

    float scaleValue = 1;
};

}
