/*
 * Chooses the language of the game, loads its text table and turns keys into finished texts.
 * Initialize and later callers go through ChangeLanguage, which sets the current language and has
 * LoadTable replace the table and the number format together. GetText finds the raw text with
 * GetTextByKey and passes it to FormatText for tags and parameters. Translations added at run time
 * are kept apart from the table, so they survive a change of language. A missing text or a failed
 * format is logged, and the caller still gets a string.
 */
#include "ui/localization/localization_service.h"

#include <boost/algorithm/string/replace.hpp>
#include <boost/nowide/utf/convert.hpp>

#include "app/services/game_options_service.h"
#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/draw/font.h"
#include "ui/localization/languages.h"
#include "ui/localization/text_table.h"

namespace quintara::ui {

using app::GameOptionsService;
using core::GlobalContext::GetService;

// Initialize reads the choice under this name and ChangeLanguage writes it. Under another name,
// choices already stored would no longer be found.
constexpr std::string_view languageOption = "langID_v2";

class NotLocalizedException : public std::runtime_error {
public:
    NotLocalizedException(std::string_view key, std::string_view language)
        : runtime_error(engine::Format("Loca key '{0}' of language {1} is not localized!", key, language)) {}
};
class TextFormattingFailedException : public std::runtime_error {
public:
    TextFormattingFailedException(std::string_view key, std::size_t count)
        : runtime_error(engine::Format("Failed to format: {0} with {1} arguments", key, count)) {}
};

void DynamicTranslator::Set(const std::string& languageCode, const std::string& key, std::string translation) {
    languages[languageCode][key] = std::move(translation);
}

void DynamicTranslator::Remove(std::string_view key) {
    for (auto& [languageCode, texts] : languages) {
        // The comparator of the map lets find take the string_view without a temporary string. The
        // entry is then erased by its iterator.
        if (const auto text = texts.find(key); text != texts.end()) texts.erase(text);
    }
}

const std::string* DynamicTranslator::GetTranslation(std::string_view languageCode, std::string_view key) const {
    const auto language = languages.find(languageCode);
    if (language == languages.end()) return nullptr;
    const auto text = language->second.find(key);
    return text == language->second.end() ? nullptr : &text->second;
}

void LocalizationService::Initialize() {
    const std::string systemLanguage = DeviceLanguage();
    core::Logger<LocalizationService>().LogDebug("System language id: {0}", systemLanguage);
    const std::string code = GetService<GameOptionsService>()->GetOption(languageOption, systemLanguage);
    core::Logger<LocalizationService>().LogDebug("Using language code: {0}", code);
    const LanguageDefinition* language = GetLanguage(code);
    // Must be settled before ChangeLanguage, which ignores unsupported languages and would leave
    // the service without a language and a table. The default language is known to be supported
    // from the check in OnLoaded.
    if (!language->isSupported) {
        core::Logger<LocalizationService>().LogDebug("Language '{0}' is not supported yet. Using default language.",
                                                     language->smartLocaCode);
        language = GetDefaultLanguage();
    }
    core::Logger<LocalizationService>().LogDebug("Loading language '{0}'", language->smartLocaCode);
    // Does not write the option, so the language of the device does not become a stored choice and
    // a later change on the device still takes effect.
    ChangeLanguage(language, false, false);
}

std::string LocalizationService::GetText(std::string_view key,
                                         std::span<const engine::FormatArgument> parameters) const {
    const std::string* const text = GetTextByKey(key);
    // An empty text counts as missing. The exception below is only created for the log and is not
    // thrown.
    if (text && !text->empty()) return FormatText(key, *text, parameters);
    const std::string language = currentLanguage ? currentLanguage->smartLocaCode : "";
    core::Logger<LocalizationService>().LogException("NotLocalizedException", NotLocalizedException(key, language));
    return "|" + std::string(key) + "|";
}

// Leaves out the last step of GetTextByKey, so a key that only has a dynamic translation in the
// default language gives false here, though GetText finds a text.
bool LocalizationService::HasText(std::string_view key) const {
    const bool isTranslated = currentLanguage && dynamicTranslator.HasTranslation(currentLanguage->languageId, key);
    return isTranslated || table.contains(key);
}

// Looks in the dynamic translations of the current language, then in the table, then in the
// dynamic translations of the default language. The first hit ends the search, even if it is
// empty. The pointer leads into these maps and must not be kept across a change of language, which
// replaces the table.
const std::string* LocalizationService::GetTextByKey(std::string_view key) const {
    if (const std::string* const text = GetDynamicTranslation(currentLanguage, key)) return text;
    if (const auto text = table.find(key); text != table.end()) return &text->second;
    return GetDynamicTranslation(GetDefaultLanguage(), key);
}

std::string LocalizationService::FormatText(std::string_view key, std::string text,
                                            std::span<const engine::FormatArgument> parameters) const {
    const CustomTagDefinition* const tags = definition.customLocaTags;
    // Tags are replaced before the parameters are put in, so the same characters inside a
    // parameter stay as they are. The text is a copy, and the table keeps its short tags.
    if (tags && text.find(tags->identifier) != text.npos) {
        for (const CustomTag& tag : tags->customTags) {
            boost::replace_all(text, tag.prefix, tag.replacementPrefix);
            boost::replace_all(text, tag.suffix, tag.replacementSuffix);
        }
    }
    // Without parameters the text is not parsed, so braces in it stay literal.
    if (parameters.empty()) return text;
    try {
        return engine::Format(text, parameters);
    } catch (const std::exception&) {
        core::Logger<LocalizationService>().LogException("LocalizeException",
                                                         TextFormattingFailedException(key, parameters.size()));
        // The player sees the text with its placeholders instead of nothing.
        return text;
    }
}

const std::vector<const LanguageDefinition*>& LocalizationService::GetAvailableLanguages() const {
    return definition.languages;
}
const LanguageDefinition* LocalizationService::GetDefaultLanguage() const { return definition.defaultLanguage; }
const LanguageDefinition* LocalizationService::GetLanguage(std::string_view languageCode) const {
    return definition.GetLanguage(LanguageCode::Convert(languageCode));
}

void LocalizationService::ChangeLanguage(const LanguageDefinition* language, bool dispatchSignal, bool updateOptions) {
    // Choosing the current language again neither reloads the table nor sends the signal.
    if (!language || language == currentLanguage) return;
    const std::string& code = language->smartLocaCode;
    if (!language->isSupported)
        return core::Logger<LocalizationService>().LogWarning("Language not supported: {0}", code);
    currentLanguage = language;
    core::Logger<LocalizationService>().LogInfo("Changing Language to: {0} - {1}", code, language->languageName);
    if (updateOptions) GetService<GameOptionsService>()->SetOption(languageOption, code);
    LoadTable(code);
    // Comes last, so that listeners who fetch their texts anew already get them from the new
    // table.
    if (dispatchSignal) core::GlobalContext::GetSignal<LanguageChangedSignal>().Dispatch();
}

void LocalizationService::LoadTable(std::string code) {
    if (!HasTextTable(code)) {
        const std::string& defaultCode = GetDefaultLanguage()->smartLocaCode;
        core::Logger<LocalizationService>().LogWarning(
            "Language {0} not supported by smart loca! Using default language: {1}", code, defaultCode);
        // Only the table and the culture switch to the default. currentLanguage stays the chosen
        // one, so its dynamic translations still apply.
        code = defaultCode;
    }
    table = ReadTextTable(code);
    culture = Culture::Of(code);
}

const std::string* LocalizationService::GetDynamicTranslation(const LanguageDefinition* language,
                                                              std::string_view key) const {
    // The key is the languageId, not the smartLocaCode, so two languages with the id "pt" share
    // their dynamic translations. The language is null until one has been chosen.
    return language ? dynamicTranslator.GetTranslation(language->languageId, key) : nullptr;
}

bool LocalizationService::ContainsUnsupportedChars(std::string_view text) {
    return RemoveUnsupportedChars(text) != text;
}

std::string LocalizationService::RemoveUnsupportedChars(std::string_view text) {
    using boost::nowide::utf::convert_string;
    const engine::Font& font = engine::The<engine::Fonts>().Get("Text");
    // In UTF-32 each element is a whole code point, so a character of several bytes is kept or
    // removed as one. Invalid UTF-8 is decoded to a replacement character, so such a text differs
    // from its result and counts as unsupported.
    std::u32string characters = convert_string<char32_t>(text.data(), text.data() + text.size());
    std::erase_if(characters, [&](char32_t character) { return !font.HasGlyph(character); });
    return convert_string<char>(characters.data(), characters.data() + characters.size());
}

}
