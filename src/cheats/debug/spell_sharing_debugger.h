#pragma once

#include <string>

#include "engine/component.h"

namespace quintara::match {}
namespace quintara::match {
class SpellDefinition;
}

namespace quintara::player {
class CharacterDefinition;
}

namespace quintara::cheats {

// For developers: requests, shares and collects spell points without the usual screens, and resets the limits.
class SpellSharingDebugger : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<SpellSharingDebugger>& d);
    void OnFrame() override;

private:
    void StartRequest();
    void Share();  // with the first member who has a request
    void Collect();
    void ResetSharing();
    void ResetRequest();
    void GetSpellPoints();
    void LogRequests();

    const player::CharacterDefinition* hero = nullptr;
    const match::SpellDefinition* spell = nullptr;
    int amount = 1, cheatAmount = 100;
    std::string requestCooldown, resetCooldown;  // these and the next field are only shown
    int receivedIncome = 0;
};

}
