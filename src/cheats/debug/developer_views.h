#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::cheats {

bool IsDeveloper();  // true if the account has access to all cheats

// Creates a template below its object, but only for developers.
class DeveloperViews : public engine::Component {
public:
    static void Describe(engine::Description<DeveloperViews>& d);

protected:
    void OnStarted() override;

private:
    std::string viewTemplate;
};

}
