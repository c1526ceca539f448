#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace quintara::ui {

// The texts of a language by their keys. Translators write them in assets/texts/CODE.txt, a line each:
//
//     # {0}: the number of seconds
//     label_s_localizedTimer = {0}s
//     label_ex_update_description = There is a new version.\nPlease update the game.
using TextTable = std::map<std::string, std::string, std::less<>>;

bool HasTextTable(std::string_view code);
TextTable ReadTextTable(std::string_view code);  // throws a DataError that names the line

// The keys of texts that are written in quotes in a file, authored data or code.
std::vector<std::string> FindTextKeys(std::string_view file);

// What players would stumble over, a line for each: a key of a table or of authored data that has no text in some
// language, a text whose placeholders differ from those in other languages, a character that no font has.
std::vector<std::string> CheckTexts();

}
