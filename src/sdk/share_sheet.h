#pragma once

#include <string>

namespace quintara::sdk {

// Offers a text to the device's other apps. Here it goes to the clipboard, and a sheet shows it.
void ShowShareSheet(const std::string& subject, const std::string& text);

}
