/*
 * Walks through the source tree and fails for each include that crosses folders in a forbidden
 * direction. Each rule pairs a pattern for the including file with one for the header, and a file
 * is read once for every rule that applies to it.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <regex>

namespace quintara {
namespace {

// The directions of includes between folders of src/ that are forbidden. All others are allowed, also in circles.
const struct {
    // Both patterns must match the whole path, hence the ".*" at their ends. A leading (?!...)
    // turns a list round: engine files may include nothing outside engine/.
    std::regex files, mustNotInclude;
} forbidden[] = {
    {std::regex("engine/.*"), std::regex("(?!engine/).*")},
    {std::regex("sdk/.*"), std::regex("(?!engine/|sdk/).*")},
    {std::regex("(core|toolbox)/.*"), std::regex("(?!engine/|sdk/|core/|toolbox/).*")},
    {std::regex("ui/.*"), std::regex("(meta|match|pvp|replays|social|tutorial|cheats)/.*")},
    {std::regex("app/.*"), std::regex("(match|pvp|replays|meta|social|tutorial|account)/.*")},
    {std::regex("backend/.*"), std::regex("(pvp|replays|social|tutorial|account)/.*")},
    {std::regex("player/.*"), std::regex("(pvp|replays|account)/.*")},
    {std::regex("match/.*"), std::regex("(pvp|replays|social|account)/.*")},
    {std::regex("(pvp|replays)/.*"), std::regex("account/.*")},
    {std::regex("(app|backend|player|match|pvp|replays|meta|social|tutorial|account)/.*"), std::regex("startup/.*")},
    {std::regex(R"((?!cheats/|game_classes\.cpp).*)"), std::regex("cheats/.*")},
    {std::regex("match/(?!view/|classes).*"), std::regex("match/view/.*")},
    {std::regex("server/.*"), std::regex(R"(ui/.*|engine/ui/.*|.*/view/.*|.*_(dialog|widget|view|panel)s?\.h)")},
    {std::regex(R"((?!server/|main\.cpp|backend/embedded_).*)"), std::regex("server/.*")},
};

TEST(Includes, FollowTheLayers) {
    const auto sources = std::filesystem::path(QUINTARA_SOURCES);
    constexpr std::string_view directive = "#include \"";
    int checked = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
        const std::string file = entry.path().lexically_relative(sources);
        for (const auto& rule : forbidden) {
            if (!entry.is_regular_file() || !std::regex_match(file, rule.files)) continue;
            std::ifstream text(entry.path());
            for (std::string line; std::getline(text, line);) {
                // Skips system headers, which are in angle brackets, and directives that don't
                // start the line.
                if (!line.starts_with(directive)) continue;
                // Takes what is between the quotes: in #include "a/b.h" the last quote is at 15,
                // so 15 - 10 = 5 characters remain.
                const auto header = line.substr(directive.size(), line.rfind('"') - directive.size());
                EXPECT_FALSE(std::regex_match(header, rule.mustNotInclude)) << file << " includes " << header;
                ++checked;
            }
        }
    }
    // Without this, a folder with no matching files would pass unnoticed.
    EXPECT_GT(checked, 0) << "no sources in " << sources;
}

}
}
