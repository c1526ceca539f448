/*
 * Reads the text tables of the languages and checks them against each other and against the game's
 * data. CheckTexts loads every table, adds the quoted keys that FindTextKeys sees in the assets,
 * and then looks up each key in each table. Faults in single texts are collected as lines for the
 * caller, but a table that ReadTextTable cannot parse ends the check with its DataError.
 */
#include "ui/localization/text_table.h"

#include <algorithm>
#include <boost/algorithm/string/join.hpp>
#include <boost/algorithm/string/replace.hpp>
#include <boost/algorithm/string/trim.hpp>
#include <filesystem>
#include <set>
#include <span>
#include <sstream>

#include "engine/assets.h"
#include "engine/draw/text_flow.h"
#include "engine/text.h"
#include "ui/localization/languages.h"
#include "ui/localization/localization_service.h"

namespace quintara::ui {

using engine::Assets;
using engine::DataError;
using engine::Format;
using engine::The;

static std::string PathOf(std::string_view code) { return Format("texts/{0}.txt", code); }

bool HasTextTable(std::string_view code) { return The<Assets>().HasFile(PathOf(code)); }

TextTable ReadTextTable(std::string_view code) {
    TextTable table;
    std::istringstream file(The<Assets>().ReadFile(PathOf(code)));
    std::string line;
    for (int number = 1; std::getline(file, line); ++number) {
        boost::trim(line);
        // The line is already trimmed, so an indented "#" also begins a comment. A "#" further on
        // belongs to the text.
        if (line.empty() || line.starts_with('#')) continue;
        // The first "=" separates key and text, so the text may contain more of them: "label_a = x
        // = y" gives the text "x = y".
        const auto equals = line.find('=');
        if (equals == line.npos) throw DataError(Format("{0}:{1}: expected KEY = TEXT", PathOf(code), number));
        const std::string key = boost::trim_copy(line.substr(0, equals));
        std::string text = boost::trim_copy(line.substr(equals + 1));
        // This comes after trimming, so that a line break written at the beginning or end of a
        // text is kept.
        boost::replace_all(text, "\\n", "\n");
        // emplace does not overwrite an existing entry, which is how a second text for the same
        // key is noticed.
        if (!table.emplace(key, std::move(text)).second) {
            throw DataError(Format("{0}:{1}: there is another text for '{2}'", PathOf(code), number, key));
        }
    }
    return table;
}

// The word must be longer than the matching part: "label_ok" is a key, but "label_" alone is not.
static bool IsTextKey(std::string_view word) {
    constexpr std::string_view beginnings[] = {"label_", "button_", "info_", "notification_", "tab_", "networkStatus_"};
    constexpr std::string_view endings[] = {"_text", "_title", "_subject"};
    return std::ranges::any_of(beginnings, [&](auto kind) { return word.starts_with(kind) && word != kind; }) ||
           std::ranges::any_of(endings, [&](auto kind) { return word.ends_with(kind) && word != kind; });
}

std::vector<std::string> FindTextKeys(std::string_view file) {
    constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_";
    std::vector<std::string> keys;
    // Quotes are not paired: a closing quote is tried as an opening one too. In "a":"label_x" the
    // second quote is followed by a colon, which gives no key, and the third one finds label_x.
    for (auto quote = file.find('"'); quote != file.npos; quote = file.find('"', quote + 1)) {
        // Without the limit, a word that runs to the end of the file would give npos, and the
        // substr calls below need a position within the file.
        const auto end = std::min(file.find_first_not_of(letters, quote + 1), file.size());
        const std::string_view word = file.substr(quote + 1, end - quote - 1);
        // In JSON that is a string itself, quotes are escaped.
        const auto closing = std::min(file.find_first_not_of('\\', end), file.size());
        if (file.substr(closing, 1) == "\"" && IsTextKey(word)) keys.emplace_back(word);
    }
    return keys;
}

// Fills each placeholder with its own name, and returns those that appear in the result.
static std::string PlaceholdersOf(const std::string& text) {
    // The marks are "{0}" to "{9}". They are searched in this order, so "{1} of {0}" and "{0}:
    // {1}" both give "{0}{1}", and translations may change the order or repeat a placeholder.
    std::vector<engine::FormatArgument> marks;
    for (int i = 0; i < 10; ++i) marks.emplace_back(Format("{{{0}}}", i));
    const std::string filled = Format(text, std::span<const engine::FormatArgument>(marks));
    std::string found;
    for (const auto& mark : marks) {
        if (filled.find(mark.ToString()) != filled.npos) found += mark.ToString();
    }
    return found.empty() ? "no placeholders" : found;
}

// A misspelt tag is shown like any other text.
static bool ShowsTag(std::string_view text) {
    // The flow holds the characters that are left after tags have been interpreted, so a "<" in it
    // is visible to players. It counts as a tag if "/", "#" or a code from "A" upwards follows; "a
    // < b" and "<3" are accepted.
    const engine::TextStyle style;
    const engine::TextFlow flow(text, style);
    const auto beginsTag = [](const auto& a, const auto& b) {
        return a.code == '<' && (b.code == '/' || b.code == '#' || b.code >= 'A');
    };
    return std::ranges::adjacent_find(flow.Characters(), beginsTag) != flow.Characters().end();
}

std::vector<std::string> CheckTexts() {
    Assets& assets = The<Assets>();
    std::map<std::string, TextTable> tables;  // by language code
    std::set<std::string> keys;
    for (const std::string& path : assets.List(".txt")) {
        if (!path.starts_with("texts/")) continue;
        const std::string code = std::filesystem::path(path).stem();
        tables[code] = ReadTextTable(code);
        for (const auto& entry : tables[code]) keys.insert(entry.first);
    }
    for (const std::string& path : assets.List()) {
        for (std::string& key : FindTextKeys(assets.ReadFile(path))) keys.insert(std::move(key));
    }

    std::vector<std::string> faults;
    for (const LanguageDefinition* language : assets.Load<LocalizationDefinition>("texts/languages").languages) {
        const std::string& code = language->smartLocaCode;
        if (!language->isSupported || HasTextTable(code)) continue;
        faults.push_back(Format("texts/languages.json: {0} needs {1}", language->languageName, PathOf(code)));
    }
    std::map<std::string, std::vector<std::string>> keysByFault;  // a new language has the same one in most texts
    for (const std::string& key : keys) {
        std::map<std::string, std::string> languages;  // maps the placeholders of a text to the languages that use them
        for (const auto& [code, table] : tables) {
            const auto entry = table.find(key);
            // An empty text counts as missing. Skipping the rest keeps it out of the comparison of
            // placeholders, where it would be reported a second time.
            if (entry == table.end() || entry->second.empty()) {
                keysByFault[PathOf(code) + ": has no text for "].push_back(key);
                continue;
            }
            if (LocalizationService::ContainsUnsupportedChars(entry->second)) {
                keysByFault[PathOf(code) + ": no font has all characters of "].push_back(key);
            }
            if (ShowsTag(entry->second)) keysByFault[PathOf(code) + ": a misspelt tag is shown in "].push_back(key);
            // A text that cannot be formatted becomes a fault of its own, and the check goes on
            // with the next language.
            try {
                languages[PlaceholdersOf(entry->second)] += " '" + code + "'";
            } catch (const std::exception& error) {
                faults.push_back(Format("{0}: in '{1}': {2}", key, code, error.what()));
            }
        }
        // With fewer than two groups, the languages that have this text agree. Otherwise the line
        // reads like "label_x: has no placeholders in 'fr', {0} in 'de' 'en'"; substr removes the
        // first comma.
        if (languages.size() < 2) continue;
        std::string differences;
        for (const auto& [placeholders, codes] : languages) differences += Format(", {0} in{1}", placeholders, codes);
        faults.push_back(key + ": has" + differences.substr(1));
    }
    for (auto& [fault, faultyKeys] : keysByFault) {
        // At most ten keys are named for each fault: with 13 keys, the list is cut to 10 and ends
        // with "3 others".
        const int others = static_cast<int>(faultyKeys.size()) - 10;
        if (others > 0) {
            faultyKeys.resize(10);
            faultyKeys.push_back(Format("{0} others", others));
        }
        faults.push_back(fault + boost::join(faultyKeys, ", "));
    }
    return faults;
}

}
