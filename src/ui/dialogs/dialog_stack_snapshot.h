#pragma once

#include <any>
#include <vector>

#include "engine/type_key.h"

namespace quintara::ui {

class ADialog;
class DialogController;

// The dialogs that were open, bottom first, with what they need to look the same again.
class DialogStackSnapshot {
public:
    void TakeSnapshot(const std::vector<ADialog*>& dialogs);
    void TakeSnapshot(const DialogController& controller);
    void Recover(DialogController& controller) const;  // in place of what is open; does nothing without a snapshot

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
