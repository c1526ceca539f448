#pragma once

#include "engine/component.h"

namespace quintara::meta {

// A tool for authors: moves a common scale of the objects below it into its own object.
class Descaler : public engine::Component {
public:
    static void Describe(engine::Description<Descaler>& d);
    void Descale();

    float scaleValue = 1;
};

}
