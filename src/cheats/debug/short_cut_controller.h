#pragma once

#include <string>
#include <vector>

#include "engine/callback.h"
#include "engine/component.h"

namespace quintara::cheats {

// Calls functions when developers press keys, except while a text is entered. Each key can only be used once.
class ShortCutController : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<ShortCutController>& d);

    // The key is written as "F1" or "Ctrl+R".
    void AddShortcut(std::string name, std::string key, engine::Callback<> callback);
    void LogShortCuts();
    void OnFrame() override;

private:
    struct ShortCut {
        std::string name, key;
        engine::Callback<> callback;
    };
    std::vector<ShortCut> shortCuts;
};

}
