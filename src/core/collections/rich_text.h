#pragma once

#include <string>
#include <string_view>

namespace quintara::core {

// Each adds a tag to the text and returns it, so that calls chain.
inline std::string& StartBold(std::string& text) { return text += "<b>"; }
inline std::string& EndBold(std::string& text) { return text += "</b>"; }
inline std::string& StartItalic(std::string& text) { return text += "<i>"; }
inline std::string& EndItalic(std::string& text) { return text += "</i>"; }
inline std::string& StartColor(std::string& text, std::string_view hexColor) {
    return text.append("<color=").append(hexColor).append(">");
}
inline std::string& EndColor(std::string& text) { return text += "</color>"; }

}
