#pragma once

#include "cheats/debug/short_cut_controller.h"

namespace quintara::cheats {

// Short cuts for developers that work on every screen of the menu. They open dialogs, and trigger events that are hard
// to wait for.
class DeveloperShortCuts : public ShortCutController {
public:
    static void Describe(engine::Description<DeveloperShortCuts>& d) { d.Base<ShortCutController>(); }

protected:
    void OnCreated() override;

private:
    engine::Routine BlockScreen();
};

}
