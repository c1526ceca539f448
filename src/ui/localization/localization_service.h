#pragma once

#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/binding.h"
#include "engine/assets.h"
#include "engine/signal.h"
#include "engine/text.h"

namespace quintara::ui {

class LocalizationDefinition;

class LanguageChangedSignal : public engine::Signal<> {};

// A language with its codes in the game and at external services.
class LanguageDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<LanguageDefinition>& d);

    std::string languageName;                // in the language itself
    std::string languageId;                  // "pt"
    std::vector<std::string> languageCodes;  // the regions for which it is meant, such as "br"
    bool isDefaultLanguage = false;          // used for all other regions of the same language id
    bool isSupported = false;                // false: players see the language in the list, but cannot choose it
    std::string smartLocaCode;               // name of its text table, and its value in the options
    std::string backendCode;
    std::string zendeskLocaCode;
    std::string ktPlayLocaCode;  // empty: the community does not support the language
};

// The number format of a language.
struct Culture {
    char groupSeparator = ',';

    static Culture Of(std::string_view languageCode);
    static Culture Default();  // the one of the device
};

// Translations that are added at run time and are not stored. `languageCode` is the id of a language.
class DynamicTranslator {
public:
    void Set(const std::string& languageCode, const std::string& key, std::string translation);
    void Remove(std::string_view key);  // in all languages
    bool HasTranslation(std::string_view languageCode, std::string_view key) const {
        return GetTranslation(languageCode, key);
    }
    // Null if there is none.
    const std::string* GetTranslation(std::string_view languageCode, std::string_view key) const;

private:
    std::map<std::string, std::map<std::string, std::string, std::less<>>, std::less<>> languages;
};

// Returns all texts that the player reads, by their key and in the current language. A key without a text is shown as
// "|key|".
//
// The texts are in assets/texts. Translations that the backend sends at login replace them.
class LocalizationService : public core::IService {
public:
    explicit LocalizationService(const LocalizationDefinition& definition) : definition(definition) {}
    void Initialize();  // uses the language that the player has chosen, or that of the device

    template<class... A> std::string GetText(std::string_view key, const A&... parameters) const {
        const engine::FormatArgument list[] = {engine::FormatArgument(parameters)..., engine::FormatArgument()};
        return GetText(key, std::span(list, sizeof...(A)));
    }
    std::string GetText(std::string_view key, std::span<const engine::FormatArgument> parameters) const;
    bool HasText(std::string_view key) const;                     // in the current language
    const std::string* GetTextByKey(std::string_view key) const;  // the unformatted text; null if there is none
    std::string FormatText(std::string_view key, std::string text,
                           std::span<const engine::FormatArgument> parameters) const;

    // Includes languages that are not supported yet.
    const std::vector<const LanguageDefinition*>& GetAvailableLanguages() const;
    const LanguageDefinition* GetCurrentLanguage() const { return currentLanguage; }
    const LanguageDefinition* GetDefaultLanguage() const;
    const LanguageDefinition* GetLanguage(std::string_view languageCode) const;  // "pt_BR" or "pt-BR"
    void ChangeLanguage(const LanguageDefinition* language, bool dispatchSignal = true, bool updateOptions = true);
    Culture CurrentCulture() const { return culture.value_or(Culture::Default()); }

    void SetDynamicTranslation(const std::string& languageCode, const std::string& key, std::string translation) {
        dynamicTranslator.Set(languageCode, key, std::move(translation));
    }

    // For texts of players: whether the fonts have all characters.
    static bool ContainsUnsupportedChars(std::string_view text);
    static std::string RemoveUnsupportedChars(std::string_view text);

private:
    const std::string* GetDynamicTranslation(const LanguageDefinition* language, std::string_view key) const;
    void LoadTable(std::string code);

    const LocalizationDefinition& definition;
    const LanguageDefinition* currentLanguage = nullptr;
    std::map<std::string, std::string, std::less<>> table;
    std::optional<Culture> culture;  // the culture of the loaded table
    DynamicTranslator dynamicTranslator;
};

}
