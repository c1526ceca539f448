#pragma once

#include "core/messaging/command.h"

namespace quintara::match {
class SpellVO;
}

namespace quintara::player {

// Upgrades a spell at once, without waiting for the backend, whose answer then replaces the user. The price is checked
// by the screen before, and by the backend afterwards.
class UpgradeSpellCommand : public core::ICommand<match::SpellVO*> {
public:
    void Execute(match::SpellVO* spell) override;
};

}
