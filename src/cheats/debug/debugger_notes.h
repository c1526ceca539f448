#pragma once

#include <string_view>

namespace quintara::cheats {

// Marks a component as a tool for developers, and says what it is for. The debug panel lists those that have one.
struct DebuggerNote {
    std::string_view text;
    std::string_view viewTemplate = {};  // for one that has a view, and works on in it when the panel is closed
};

void RegisterDebuggerNotes();  // of all classes that are registered by then

}
