#pragma once

#include <string>
#include <vector>

#include "engine/callback.h"
#include "engine/component.h"

namespace quintara::cheats {

// Keys with which developers call something. Each key has one meaning.
class ShortCutController : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<ShortCutController>& d);

    void AddShortcut(std::string name, std::string key, engine::Callback<> callback);  // the key as "F1"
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
