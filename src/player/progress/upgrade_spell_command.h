#pragma once

#include "core/messaging/command.h"

namespace quintara::match {
class SpellVO;
}

namespace quintara::player {

// Upgrades a spell at once, ahead of the backend's answer, which then replaces the user. The screen has checked the
// price, and the backend checks it again.
class UpgradeSpellCommand : public core::ICommand<match::SpellVO*> {
public:
    void Execute(match::SpellVO* spell) override;
};

}
