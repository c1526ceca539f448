/*
 * Tries the checks of the text tables on small tables with planted mistakes, then runs them on the
 * real ones. The last test also searches the source code for keys and looks each of them up in the
 * table of the default language.
 */
#include "ui/localization/text_table.h"

#include <filesystem>

#include <gmock/gmock.h>

#include <fstream>

#include "ui/localization/localized_world.h"

namespace quintara::ui {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(TextTable, FindsWhatPlayersWouldStumbleOver) {
    TestWorld world;
    engine::Classes::Register<LocalizationDefinition, LanguageDefinition, CustomTagDefinition>();
    TestAssets assets;
    assets.Write("texts/languages.json",
                 R"({"type": "LocalizationDefinition", "customLocaTags": {"customTagIdenfitier": "["},
        "defaultLanguage": {"languageId": "en", "smartLocaCode": "en", "isSupported": true},
        "languages": [{"languageName": "Polski", "languageId": "pl", "smartLocaCode": "pl", "isSupported": true}]})");
    // The keys each have a purpose. label_a has different placeholders in the two languages, and
    // label_c an open brace. label_d has the same placeholders in another order, which is fine,
    // but a character without a glyph. label_f has a three-digit colour here, while the loose "<"
    // signs in the German text pass.
    assets.Write("texts/en.txt",
                 "label_a = {0} of {1}\nlabel_b = tree\nlabel_c = {0\nlabel_d = {1} {0}{0}\n"
                 "label_f = <color=#2dd>now</color>");
    assets.Write("texts/de.txt",
                 "label_a = {0}\nlabel_b =\nlabel_c = c\nlabel_d = {0} \U0010FFFD {1}\n"
                 "label_f = <b>3 < 4</b>, <3");
    // Keys count even inside a string that holds JSON itself, as label_g does, but "Label" and
    // "label_" are no keys.
    assets.Write("screen.json", R"({"title": "label_e", "button": "label_b", "name": "Label", "id": "label_",
        "popup": "{\"header\": \"label_g\"}"})");
    // The empty German label_b counts as missing. The German table is checked although no language
    // lists it.
    EXPECT_THAT(CheckTexts(), ElementsAre("texts/languages.json: Polski needs texts/pl.txt",
                                          "label_a: has {0} in 'de', {0}{1} in 'en'",
                                          "label_c: in 'en': A brace is left open in '{0'",
                                          "texts/de.txt: has no text for label_b, label_e, label_g",
                                          "texts/de.txt: no font has all characters of label_d",
                                          "texts/en.txt: a misspelt tag is shown in label_f",
                                          "texts/en.txt: has no text for label_e, label_g"));
    // A line without "=" and a key given twice both make the whole table unreadable.
    for (const char* broken : {"label_a", "label_a = 1\nlabel_a = 2"}) {
        assets.Write("texts/en.txt", broken);
        EXPECT_THROW(ReadTextTable("en"), engine::DataError);
    }
}

TEST(TextTable, HasEveryTextThatTheGameAsksFor) {
    TestWorld world;
    engine::Classes::Register<LocalizationDefinition, LanguageDefinition, CustomTagDefinition>();
    const auto& definition = engine::The<engine::Assets>().Load<LocalizationDefinition>("texts/languages");
    EXPECT_THAT(CheckTexts(), IsEmpty());
    const TextTable table = ReadTextTable(definition.defaultLanguage->smartLocaCode);
    const auto code = std::filesystem::path(engine::The<engine::Assets>().Folder()) / "../src";
    for (const auto& file : std::filesystem::recursive_directory_iterator(code)) {
        if (!file.is_regular_file()) continue;
        std::ifstream stream(file.path());
        for (std::string line; std::getline(stream, line);) {
            // Cutting at "//" keeps keys in comments from counting; without one, find returns npos
            // and the whole line is kept.
            for (const std::string& key : FindTextKeys(line.substr(0, line.find("//")))) {
                EXPECT_TRUE(table.contains(key)) << key << " in " << file.path();
            }
        }
    }
}

}
}
