#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace quintara::ui {

// The texts of a language by their keys. Translators write them in assets/texts/CODE.txt, one per line:
//
//     # {0}: the number of seconds
//     label_s_localizedTimer = {0}s
//     label_ex_update_description = There is a new version.\nPlease update the game.
using TextTable = std::map<std::string, std::string, std::less<>>;

bool HasTextTable(std::string_view code);
TextTable ReadTextTable(std::string_view code);  // throws a DataError with the line number

// Finds quoted text keys in the content of a data or code file.
std::vector<std::string> FindTextKeys(std::string_view file);

// Returns one line per fault that players could notice: a language without a table, a key from a table or data without
// a text in some language, placeholders that differ between languages, misspelt tags, and characters that no font has.
std::vector<std::string> CheckTexts();

}
