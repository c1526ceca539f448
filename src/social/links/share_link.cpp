/*
 * Writes share requests as web links and takes opened links apart again. Values are
 * percent-encoded on the way out and unescaped on the way in, after the link has been split, so an
 * escaped separator stays part of its value. Parsing moves through one shrinking view from left to
 * right and throws at the first separator that is missing.
 */
#include "social/links/share_link.h"

#include <algorithm>
#include <charconv>

#include "core/collections/dictionary_tools.h"
#include "engine/text.h"

namespace quintara::social {

namespace {

// Decodes %XX; an invalid escape stays as it is. Control characters are removed: no value needs them, and in names they
// could break lines.
std::string Unescape(std::string_view value) {
    std::string text;
    for (std::size_t i = 0; i < value.size(); ++i) {
        unsigned char byte = 0;
        const char* const digits = value.data() + i + 1;
        // Both digits must exist and be read, so "%41" gives 'A', while "%4" at the end and "%4G"
        // stay as text.
        const bool isEscape =
            value[i] == '%' && i + 2 < value.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2;
        if (!isEscape) byte = static_cast<unsigned char>(value[i]);
        // The byte is unsigned, so bytes of UTF-8 letters, from 0x80 up, pass this test.
        if (byte >= ' ') text += static_cast<char>(byte);
        if (isEscape) i += 2;
    }
    return text;
}

// Returns the text before the separator, and removes it and the separator from `text`.
std::string_view TakeUntil(std::string_view& text, char separator) {
    const auto end = text.find(separator);
    if (end == text.npos) throw engine::Error(engine::Format("The link has no '{0}'", std::string(1, separator)));
    const std::string_view part = text.substr(0, end);
    text.remove_prefix(end + 1);
    return part;
}

}

std::string ShareRequest::WebLink(const std::string& host) const {
    std::string link = engine::Format("https://{0}/?action={1}", host, requestKey);
    for (const auto& [key, value] : parameters) link += engine::Format("&{0}={1}", key, engine::PercentEncoded(value));
    return link;
}

Query::Query(std::string_view link) {
    link = link.substr(0, link.find('#'));
    TakeUntil(link, ':');
    if (!link.starts_with("//")) throw engine::Error("The link has no host");
    link.remove_prefix(2);
    std::string_view place = TakeUntil(link, '?');
    TakeUntil(place, '/');
    path = place;
    while (!link.empty()) {
        std::string_view piece = link.substr(0, link.find('&'));
        // The last piece has no '&' behind it, so the length is capped.
        link.remove_prefix(std::min(piece.size() + 1, link.size()));
        const std::string_view key = TakeUntil(piece, '=');
        // If a key is repeated, its last value wins.
        parameters.insert_or_assign(std::string(key), Unescape(piece));
    }
}

std::string Query::GetParameter(const std::string& key) const { return core::GetOrDefault(parameters, key); }

}
