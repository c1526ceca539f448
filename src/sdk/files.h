#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace quintara::sdk {

// The files of the stand-ins: in the application's data folder, or in memory when there is none.
// Only the user can read them. Nothing here throws or logs, because the crash reports are written through it.
class Files {
public:
    std::optional<std::string> Read(const std::string& name) const;
    bool Write(const std::string& name, std::string_view text);       // all or nothing
    bool AppendLine(const std::string& name, std::string_view line);  // the file starts anew at 1 MB
    std::vector<std::string> List(std::string_view prefix) const;     // sorted

private:
    std::map<std::string, std::string> memory;
};

}
