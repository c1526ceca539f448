/*
 * Reads event content as text and gives the log a placeholder for content that isn't text.
 */
#include "pvp/connection/photon_listener.h"

namespace quintara::pvp {

const std::string* TextOf(const EventContent& content) {
    return content ? std::get_if<std::string>(&*content) : nullptr;
}

std::string ToLogText(const EventContent& content) {
    if (const auto* const text = TextOf(content)) return *text;
    return content ? "(array)" : "(null)";
}

}
