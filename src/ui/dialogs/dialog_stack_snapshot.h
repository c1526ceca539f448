#pragma once

#include <any>
#include <vector>

#include "engine/type_key.h"

namespace quintara::ui {

class ADialog;
class DialogController;

// The open dialogs, lowest first, with the state that is needed to restore them.
class DialogStackSnapshot {
public:
    void TakeSnapshot(const std::vector<ADialog*>& dialogs);
    void TakeSnapshot(const DialogController& controller);
    void Recover(DialogController& controller) const;  // replaces the open dialogs; does nothing without a snapshot

    bool HasSnapshot() const { return hasSnapshot; }
    void Reset() {
        stack.clear();
        hasSnapshot = false;
    }

private:
    struct DialogEntry {
        engine::TypeKey dialogType;
        std::any serializedState;
    };
    std::vector<DialogEntry> stack;
    bool hasSnapshot = false;
};

}
