#pragma once

#include "cheats/debug/short_cut_controller.h"

namespace quintara::cheats {

// What developers reach from every screen of the menu: dialogs, and things that are hard to wait for.
class DeveloperShortCuts : public ShortCutController {
public:
    static void Describe(engine::Description<DeveloperShortCuts>& d) { d.Base<ShortCutController>(); }

protected:
    void OnCreated() override;

private:
    engine::Routine BlockScreen();
};

}
