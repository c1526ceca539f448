#pragma once

#include <memory>

#include "engine/promise.h"
#include "ui/dialogs/dialog_signals.h"

namespace quintara::match {
class SpellDefinition;
}

namespace quintara::meta {

struct Reward;
class SpellUnlockDialog;

// The dialog opens at once and waits for the promise.
struct SpellUnlockDialogContext : ui::DialogContext<SpellUnlockDialog> {
    SpellUnlockDialogContext(const match::SpellDefinition& spell, engine::Promise<std::shared_ptr<Reward>> promise)
        : spell(&spell),
          promise(std::move(promise)) {}

    const match::SpellDefinition* spell;
    engine::Promise<std::shared_ptr<Reward>> promise;
    engine::Callback<> finishedCallback;  // the dialog has hidden
};

}
