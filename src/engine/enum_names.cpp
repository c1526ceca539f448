#include "engine/enum_names.h"

namespace quintara::engine::detail {

std::vector<std::pair<int, std::string_view>> ParseEnumNames(std::string_view list, int first) {
    std::vector<std::pair<int, std::string_view>> members;
    list.remove_prefix(list.rfind('{') + 1);
    list = list.substr(0, list.find('}'));
    for (int value = first; !list.empty(); ++value) {
        const auto comma = list.find(',');
        const auto item = list.substr(0, comma);
        if (item.find('(') == item.npos) members.emplace_back(value, item.substr(item.rfind("::") + 2));
        list = comma == list.npos ? std::string_view() : list.substr(comma + 2);
    }
    return members;
}

}
