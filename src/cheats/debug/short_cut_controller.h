#pragma once

#include <string>
#include <vector>

#include "engine/callback.h"
#include "engine/component.h"

namespace quintara::cheats {

// Keys with which developers call something, while no text is entered. Each has one meaning.
class ShortCutController : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<ShortCutController>& d);

    void AddShortcut(std::string name, std::string key, engine::Callback<> callback);  // "F1", "Ctrl+R"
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
