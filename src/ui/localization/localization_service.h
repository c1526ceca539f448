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

// A language with its codes, here and with outside services.
class LanguageDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<LanguageDefinition>& d);

    std::string languageName;                // as its speakers call it
    std::string languageId;                  // "pt"
    std::vector<std::string> languageCodes;  // the regions that it is meant for: "br"
    bool isDefaultLanguage = false;          // among those with the same id, for the other regions
    bool isSupported = false;                // else players see it, but cannot choose it
    std::string smartLocaCode;               // names its table of texts, and stands for it in the options
    std::string backendCode;
    std::string zendeskLocaCode;
    std::string ktPlayLocaCode;  // empty: the community does not speak it
};

// How a language writes numbers.
struct Culture {
    char groupSeparator = ',';

    static Culture Of(std::string_view languageCode);
    static Culture Default();  // that of the device
};

// Texts that come while the game runs, and last as long as it does. A language is given by its id.
class DynamicTranslator {
public:
    void Set(const std::string& languageCode, const std::string& key, std::string translation);
    void Remove(std::string_view key);  // from every language
    bool HasTranslation(std::string_view languageCode, std::string_view key) const {
        return GetTranslation(languageCode, key);
    }
    const std::string* GetTranslation(std::string_view languageCode, std::string_view key) const;  // null: unknown

private:
    std::map<std::string, std::map<std::string, std::string, std::less<>>, std::less<>> languages;
};

// Gives every text that the player reads: by its key, in the current language. A key without a text shows as "|key|".
//
// Texts come from the tables in assets/texts. Translations that the backend sends at login win over them.
class LocalizationService : public core::IService {
public:
    explicit LocalizationService(const LocalizationDefinition& definition) : definition(definition) {}
    void Initialize();  // with the language that the player has chosen, or that of the device

    template<class... A> std::string GetText(std::string_view key, const A&... parameters) const {
        const engine::FormatArgument list[] = {engine::FormatArgument(parameters)..., engine::FormatArgument()};
        return GetText(key, std::span(list, sizeof...(A)));
    }
    std::string GetText(std::string_view key, std::span<const engine::FormatArgument> parameters) const;
    bool HasText(std::string_view key) const;                     // in the current language
    const std::string* GetTextByKey(std::string_view key) const;  // as it is written; null when there is none
    std::string FormatText(std::string_view key, std::string text,
                           std::span<const engine::FormatArgument> parameters) const;

    const std::vector<const LanguageDefinition*>& GetAvailableLanguages() const;  // and those to come
    const LanguageDefinition* GetCurrentLanguage() const { return currentLanguage; }
    const LanguageDefinition* GetDefaultLanguage() const;
    const LanguageDefinition* GetLanguage(std::string_view languageCode) const;  // "pt_BR" or "pt-BR"
    void ChangeLanguage(const LanguageDefinition* language, bool dispatchSignal = true, bool updateOptions = true);
    Culture CurrentCulture() const { return culture.value_or(Culture::Default()); }

    void SetDynamicTranslation(const std::string& languageCode, const std::string& key, std::string translation) {
        dynamicTranslator.Set(languageCode, key, std::move(translation));
    }

    // Whether the fonts can show a text that a player wrote.
    static bool ContainsUnsupportedChars(std::string_view text);
    static std::string RemoveUnsupportedChars(std::string_view text);

private:
    const std::string* GetDynamicTranslation(const LanguageDefinition* language, std::string_view key) const;
    void LoadTable(std::string code);

    const LocalizationDefinition& definition;
    const LanguageDefinition* currentLanguage = nullptr;
    std::map<std::string, std::string, std::less<>> table;
    std::optional<Culture> culture;  // of the table
    DynamicTranslator dynamicTranslator;
};

}
