#pragma once

#include <string_view>

namespace quintara::cheats {

// Marks a component as a developer tool, and describes it. The debug panel lists all components with a note.
struct DebuggerNote {
    std::string_view text;
    std::string_view viewTemplate = {};  // for one that has a view, and works on in it when the panel is closed
};

void RegisterDebuggerNotes();  // adds the notes to the classes that are already registered

}
