#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::match {
class SpellDefinition;
}
namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::meta {

// For developers: asks for spell points, gives and collects them without the screens that offer it, and resets the
// limits.
class SpellSharingDebugger : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<SpellSharingDebugger>& d);
    void OnFrame() override;

private:
    void StartRequest();
    void Share();  // with the first member who asks
    void Collect();
    void ResetSharing();
    void ResetRequest();
    void GetSpellPoints();
    void LogRequests();

    const player::CharacterDefinition* hero = nullptr;
    const match::SpellDefinition* spell = nullptr;
    int amount = 1, cheatAmount = 100;
    std::string requestCooldown, resetCooldown;  // these and the next only show what is
    int receivedIncome = 0;
};

}
