#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::cheats {

bool IsDeveloper();  // whether the account has all cheats

// Makes a template below its object, for developers only. Nobody else's game loads it.
class DeveloperViews : public engine::Component {
public:
    static void Describe(engine::Description<DeveloperViews>& d);

protected:
    void OnStarted() override;

private:
    std::string viewTemplate;
};

}
