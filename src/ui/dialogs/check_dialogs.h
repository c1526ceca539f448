#pragma once

#include <string>
#include <vector>

namespace quintara::ui {

// Checks dialogs/all.json and its templates, and returns one line per fault: an identifier that is not a registered
// dialog or is used twice, a path without a template of that dialog, and references in a dialog or its widgets that are
// not set. References that may be null are described with OptionalFields.
std::vector<std::string> CheckDialogs();

}
