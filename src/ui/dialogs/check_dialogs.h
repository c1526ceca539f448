#pragma once

#include <string>
#include <vector>

namespace quintara::ui {

// What is wrong with dialogs/all.json and the templates that it names, a line for each: an identifier that is no
// registered dialog or comes twice, a path that leads to no template of that dialog, a reference of the dialog or of a
// widget in it that is not set. References that may stay empty are described with OptionalFields.
std::vector<std::string> CheckDialogs();

}
