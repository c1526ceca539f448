#include "engine/enum_names.h"

#include <algorithm>

namespace quintara::engine::detail {

std::vector<std::pair<int, std::string_view>> ParseEnumNames(std::string_view list, int first) {
    std::vector<std::pair<int, std::string_view>> members;
    constexpr std::string_view start = "values = ";  // g++ goes on with {A, B}, clang with <A, B>
    list.remove_prefix(list.find(start) + start.size() + 1);
    list = list.substr(0, std::min(list.find('}'), list.rfind('>')));
    for (int value = first; !list.empty(); ++value) {
        const auto comma = list.find(',');
        const auto item = list.substr(0, comma);
        const auto cast = item.rfind(')');  // or the end of "(anonymous namespace)::"
        const bool hasName = cast == item.npos || item[cast + 1] == ':';
        if (hasName) members.emplace_back(value, item.substr(item.rfind("::") + 2));
        list = comma == list.npos ? std::string_view() : list.substr(comma + 2);
    }
    return members;
}

}
