#pragma once

#include <string>

namespace quintara::sdk {

// Offers a text to other apps of the device. The stand-in copies it to the clipboard and shows it in a sheet.
void ShowShareSheet(const std::string& subject, const std::string& text);

}
