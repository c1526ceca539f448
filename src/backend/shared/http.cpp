/*
 * Scans the headers in order, so the first of two duplicates wins.
 */
#include "backend/shared/http.h"

#include <algorithm>
#include <cctype>

namespace quintara::backend {

std::string_view HttpRequest::Header(std::string_view name) const {
    // tolower is undefined for most negative values, hence unsigned char.
    const auto isSameLetter = [](unsigned char a, unsigned char b) { return std::tolower(a) == std::tolower(b); };
    for (const auto& [key, value] : headers) {
        if (std::ranges::equal(key, name, isSameLetter)) return value;
    }
    return {};
}

}
