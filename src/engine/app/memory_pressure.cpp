#include "engine/app/memory_pressure.h"

#include <fstream>
#include <string>
#include <string_view>

namespace quintara::engine {

bool IsMemoryShort(const char* pressureFile) {
    constexpr std::string_view key = "avg10=";  // average of the last ten seconds, in percent
    std::string who, share;
    std::ifstream(pressureFile) >> who >> share;
    return share.starts_with(key) && std::atof(share.c_str() + key.size()) > 10;
}

}
