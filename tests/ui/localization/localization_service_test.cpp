/*
 * Checks how the language is chosen, how a text is found in it and how the text is prepared for
 * showing. Most tests write text tables and add languages to a LocalizedWorld first and call Start
 * afterwards, because the start picks the language from the stored option or the environment.
 * Texts then come from two sources, the table of a language and translations set at run time, with
 * the default language behind both.
 */
#include "ui/localization/localization_service.h"

#include <gmock/gmock.h>

#include "engine/recorded_log.h"
#include "ui/localization/localized_world.h"

namespace quintara::ui {
namespace {

using testing::Contains;
using testing::HasSubstr;

TEST(LocalizationService, FindsTheLanguageOfADevice) {
    LocalizedWorld world;
    const auto* const english = world.definition.defaultLanguage;
    const auto* const portuguese = &world.AddLanguage("pt-PT");
    auto* const brazilian = &world.AddLanguage("pt-BR");
    const struct {
        const char* code;
        const LanguageDefinition* language;
    } cases[] = {{"pt_BR", brazilian},  {"PT-br", brazilian}, {"pt-PT", portuguese}, {"pt", portuguese},
                 {"pt_AO", portuguese}, {"xx", english},      {"", english}};
    const LocalizationService service(world.definition);
    for (const auto& [code, language] : cases) EXPECT_EQ(service.GetLanguage(code), language) << code;

    // Set after the service was made, and still effective: the flag is read at the time of the
    // call. It now decides between the two kinds of Portuguese.
    brazilian->isDefaultLanguage = true;
    EXPECT_EQ(service.GetLanguage("pt_AO"), brazilian);
}

TEST(LocalizationService, BeginsWithThePlayersChoiceOrThatOfTheDevice) {
    const struct {
        const char *device, *chosen, *language;
    } cases[] = {{"de_AT.UTF-8", nullptr, "de"}, {"de_AT", "en", "en"}, {"C", nullptr, "en"}, {"fr_FR", nullptr, "en"}};
    for (const auto& [device, chosen, language] : cases) {
        LocalizedWorld world;
        world.assets.Write("texts/en.txt", "");
        // French gets no table here. It is not supported, so the start must pass over it even for
        // a French device.
        world.assets.Write("texts/de.txt", "");
        world.AddLanguage("de");
        world.AddLanguage("fr").isSupported = false;
        auto& options = *core::GlobalContext::GetService<app::GameOptionsService>();
        if (chosen) options.SetOption("langID_v2", std::string(chosen));
        // Set before Start, which reads it. A stored choice wins: de_AT with en chosen gives en.
        setenv("LC_ALL", device, 1);
        EXPECT_EQ(world.Start().GetCurrentLanguage()->smartLocaCode, language) << device;
        // Starting in the device's language must not store it as if the player had chosen it.
        EXPECT_EQ(options.HasOption("langID_v2"), chosen != nullptr);
    }
}

// `--language de` sets LC_ALL, and must not move the player to another country.
TEST(DeviceLanguageTag, HasTheRegionOfTheDeviceAlsoForAnotherLanguage) {
    const LocalizedWorld restoresLanguage;
    const struct {
        // A region in the chosen language is kept, as in de-AT. Otherwise that of the device is
        // added, de with en_GB giving de-GB, and with C there is none to add.
        const char *chosen, *device, *tag;
    } cases[] = {{"de_AT.UTF-8", "en_US.UTF-8", "de-AT"}, {"de", "en_GB.UTF-8", "de-GB"}, {"de", "C", "de"}};
    for (const auto& [chosen, device, tag] : cases) {
        setenv("LC_ALL", chosen, 1);
        setenv("LC_MESSAGES", device, 1);
        EXPECT_EQ(DeviceLanguageTag(), tag);
    }
    // The environment outlives the test, so the variable is taken away again.
    unsetenv("LC_MESSAGES");
}

TEST(LocalizationService, ChangesToAnotherSupportedLanguageOnly) {
    LocalizedWorld world;
    world.assets.Write("texts/en.txt", "label_a = tree");
    world.assets.Write("texts/de.txt", "label_a = Baum");
    auto& german = world.AddLanguage("de");
    auto& french = world.AddLanguage("fr");  // has no table
    auto& future = world.AddLanguage("it");
    future.isSupported = false;
    auto& service = world.Start();
    int changes = 0;
    core::GlobalContext::GetSignal<LanguageChangedSignal>().AddListener([&] { ++changes; });
    // The steps build on each other, and the last column is the running total. Choosing the
    // current language, an unsupported one or null neither signals nor stores anything. French
    // does change, but with no table it shows the English text.
    const struct {
        const LanguageDefinition* to;
        const char *text, *stored;
        int changes;
    } cases[] = {{world.definition.defaultLanguage, "tree", "none", 0},
                 {&german, "Baum", "de", 1},
                 {&future, "Baum", "de", 1},
                 {nullptr, "Baum", "de", 1},
                 {&french, "tree", "fr", 2}};
    for (const auto& [to, text, stored, count] : cases) {
        service.ChangeLanguage(to);
        EXPECT_EQ(service.GetText("label_a"), text);
        EXPECT_EQ(core::GlobalContext::GetService<app::GameOptionsService>()->GetOption("langID_v2", "none"), stored);
        EXPECT_EQ(changes, count);
    }
    service.SetDynamicTranslation("fr", "label_a", "arbre");
    EXPECT_EQ(service.GetText("label_a"), "arbre");
}

TEST(DynamicTranslator, ForgetsAKeyInEveryLanguage) {
    DynamicTranslator translator;
    for (const char* const language : {"de", "fr"}) {
        // The text of each key is its language, so a mix-up of languages would show below.
        for (const char* const key : {"label_a", "label_b"}) translator.Set(language, key, language);
    }
    translator.Remove("label_a");
    translator.Remove("label_none");
    for (const char* const language : {"de", "fr"}) {
        EXPECT_FALSE(translator.HasTranslation(language, "label_a"));
        EXPECT_EQ(*translator.GetTranslation(language, "label_b"), language);
    }
    EXPECT_FALSE(translator.HasTranslation("pt", "label_b"));
}

TEST(LocalizationService, PrefersTranslationsOfTheBackend) {
    LocalizedWorld world;
    world.assets.Write("texts/en.txt", "");
    // The last label has an entry without text, which counts as present but cannot be shown.
    world.assets.Write("texts/de.txt", "label_table = table\nlabel_both = table\nlabel_empty =\n");
    world.AddLanguage("de");
    setenv("LC_ALL", "de", 1);
    auto& service = world.Start();
    service.SetDynamicTranslation("de", "label_both", "backend");
    for (const char* key : {"label_table", "label_empty", "label_default"}) {
        service.SetDynamicTranslation("en", key, "default");
    }
    // The order is: run-time translation, table, then the default language. HasText looks at the
    // current language only, so label_default has a text but is not there. An empty entry is
    // there, yet it shows its key between bars and does not use the English text.
    const struct {
        const char *key, *text;
        bool isThere;
    } cases[] = {{"label_table", "table", true},
                 {"label_both", "backend", true},
                 {"label_default", "default", false},
                 {"label_empty", "|label_empty|", true},
                 {"label_none", "|label_none|", false}};
    for (const auto& [key, text, isThere] : cases) {
        EXPECT_EQ(service.GetText(key), text);
        EXPECT_EQ(service.HasText(key), isThere) << key;
    }
}

TEST(LocalizationService, FormatsTextsAndShowsTheRawOneWhenItCannot) {
    LocalizedWorld world;
    auto& tags = engine::The<engine::Assets>().Create<CustomTagDefinition>();
    tags.identifier = "[";
    tags.customTags = {{"[em]", "[/em]", "<b>", "</b>"}};
    world.definition.customLocaTags = &tags;
    // In a raw string the \n is a backslash and a letter, and the service turns it into a line
    // break. The comment line and the indentation are not part of any text.
    world.assets.Write("texts/en.txt", R"(
        # comment
        label_two = [em]{0}[/em]\n= {1}%s
    )");
    auto& service = world.Start();
    // Tags are replaced before the arguments go in, so an argument that looks like a tag or
    // placeholder stays as it is.
    EXPECT_EQ(service.GetText("label_two", 7, "[em]{0}"), "<b>7</b>\n= [em]{0}%s");
    EXPECT_EQ(service.GetText("label_two"), "<b>{0}</b>\n= {1}%s");
    // One argument for two placeholders: nothing is filled in, not even {0}.
    EXPECT_EQ(service.GetText("label_two", 7), "<b>{0}</b>\n= {1}%s");
}

TEST(LocalizationService, RemovesCharactersThatNoFontHas) {
    TestWorld world;
    const struct {
        const char *text, *shown;
    } cases[] = {{"", ""},
                 {"Grüße, Łukasz 100 %", "Grüße, Łukasz 100 %"},
                 {"a\U0010FFFDb\U0010FFFDc", "abc"},
                 {"\U000F0000", ""}};
    for (const auto& [text, shown] : cases) {
        EXPECT_EQ(LocalizationService::RemoveUnsupportedChars(text), shown);
        // Compared as string_view, since two char pointers would be compared by address.
        EXPECT_EQ(LocalizationService::ContainsUnsupportedChars(text), std::string_view(text) != shown);
    }
}

}
}
