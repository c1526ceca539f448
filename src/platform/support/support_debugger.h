#pragma once

#include "engine/component.h"

namespace quintara::platform {

// A developer's buttons for the help desk's update count.
class SupportDebugger : public engine::Component {
public:
    static void Describe(engine::Description<SupportDebugger>& d);

    void SetUpdateCount();  // it shows with the next update
    void ForceUpdate();
    void LogUpdateCount();

    int EditorUpdateCount = 0;
};

}
