#pragma once

#include "engine/component.h"

namespace quintara::cheats {

// Buttons with which developers test the number of updates at the help desk.
class SupportDebugger : public engine::Component {
public:
    static void Describe(engine::Description<SupportDebugger>& d);

    void SetUpdateCount();  // takes effect with the next poll
    void ForceUpdate();
    void LogUpdateCount();

    int EditorUpdateCount = 0;
};

}
