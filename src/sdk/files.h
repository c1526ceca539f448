#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace quintara::sdk {

// The files of the stand-ins, in the application's data folder, or in memory if there is none. Only the user can read
// them. No function throws or logs, because crash reports are written with this class.
class Files {
public:
    std::optional<std::string> Read(const std::string& name) const;
    bool Write(const std::string& name, std::string_view text);       // all or nothing
    bool AppendLine(const std::string& name, std::string_view line);  // a file that reaches 1 MB is started anew
    std::vector<std::string> List(std::string_view prefix) const;     // sorted

private:
    std::map<std::string, std::string> memory;
};

}
