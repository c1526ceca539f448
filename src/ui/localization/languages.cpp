/*
 * Turns language codes of various spellings into the languages of the game, and reads the language
 * of the device from the environment. LanguageCode::Convert brings codes into one form, on which
 * both the number format and LocalizationDefinition::GetLanguage rely. OnLoaded checks the
 * language data once, so that later lookups can count on a supported default language.
 * LocalizationConfig then creates the service from the checked definition and starts it.
 */
#include "ui/localization/languages.h"

#include <algorithm>
#include <boost/algorithm/string/case_conv.hpp>
#include <boost/algorithm/string/classification.hpp>
#include <boost/algorithm/string/split.hpp>
#include <cstdlib>

#include "core/messaging/game_context.h"
#include "ui/localization/fonts.h"
#include "ui/localization/text_table.h"

namespace quintara::ui {

LanguageCode LanguageCode::Convert(std::string_view code) {
    std::vector<std::string> parts;
    boost::split(parts, boost::to_lower_copy(std::string(code)), boost::is_any_of("-_"));
    // Guarantees two parts: "de" gets an empty region, and of "zh-hant-tw" only "zh" and "hant"
    // remain.
    parts.resize(2);
    return {parts[0], parts[1]};
}

// The first one counts. The others may still name a region that it lacks.
static std::vector<std::string_view> DeviceLocales() {
    std::vector<std::string_view> locales;
    for (const char* const variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* const value = std::getenv(variable);
        if (!value || !*value) continue;
        const std::string_view locale(value);
        // Cuts off the encoding and the modifier, so "de_DE.UTF-8" becomes "de_DE".
        locales.push_back(locale.substr(0, locale.find_first_of(".@")));
    }
    return locales;
}

std::string DeviceLanguage() {
    const auto locales = DeviceLocales();
    return locales.empty() ? "" : std::string(locales[0]);
}

std::string DeviceLanguageTag() {
    const auto locales = DeviceLocales();
    std::string tag = locales.empty() ? "" : std::string(locales[0].substr(0, locales[0].find_first_of("-_")));
    // The search begins with the first locale, so its own region wins. With LC_ALL=de and
    // LANG=de_AT the result is "de-AT".
    for (const std::string_view locale : locales) {
        const auto end = locale.find_first_of("-_");
        if (end != locale.npos) return tag + '-' + std::string(locale.substr(end + 1));
    }
    return tag;
}

Culture Culture::Of(std::string_view languageCode) {
    constexpr std::pair<char, std::string_view> others[] = {
        {'.', "da de el es id it nl pt ro tr vi"},
        {' ', "bg cs fi fr hu nb pl ru sk sv uk"},
    };
    const std::string language = LanguageCode::Convert(languageCode).languageId;
    for (const auto& [separator, languages] : others) {
        // The size check keeps out an empty id, which would be found in any list, and the "c" of
        // the locale "C", which would match a single letter. Two letters can only match a whole
        // entry, as spaces separate them.
        if (language.size() == 2 && languages.find(language) != languages.npos) return {separator};
    }
    return {};
}

Culture Culture::Default() { return Of(DeviceLanguage()); }

void LanguageDefinition::Describe(engine::Description<LanguageDefinition>& d) {
    using D = LanguageDefinition;
    d.Base<Asset>()
        .Fields<&D::languageName, &D::languageId, &D::languageCodes, &D::isDefaultLanguage, &D::isSupported,
                &D::backendCode, &D::smartLocaCode, &D::ktPlayLocaCode, &D::zendeskLocaCode>();
}

void CustomTag::Describe(engine::Description<CustomTag>& d) {
    using D = CustomTag;
    d.Fields<&D::prefix, &D::suffix, &D::replacementPrefix, &D::replacementSuffix>();
}

void CustomTagDefinition::Describe(engine::Description<CustomTagDefinition>& d) {
    d.Base<Asset>()
        .Field<&CustomTagDefinition::identifier>("customTagIdenfitier")
        .Fields<&CustomTagDefinition::customTags>();
}

void LocalizationDefinition::Describe(engine::Description<LocalizationDefinition>& d) {
    using D = LocalizationDefinition;
    d.Base<Asset>().Fields<&D::defaultLanguage, &D::languages, &D::customLocaTags, &D::fontLookUp>();
}

// An exact region ends the search at once. Otherwise the first language with the id is kept until
// one marked as default for that id turns up. Convert yields lower case and the comparison is
// exact, so the ids and regions in the data must be in lower case to match.
const LanguageDefinition* LocalizationDefinition::GetLanguage(const LanguageCode& code) const {
    const LanguageDefinition* best = nullptr;
    for (const LanguageDefinition* const language : languages) {
        if (language->languageId != code.languageId) continue;
        if (std::ranges::count(language->languageCodes, code.regionId) > 0) return language;
        if (!best || (language->isDefaultLanguage && !best->isDefaultLanguage)) best = language;
    }
    return best ? best : defaultLanguage;
}

void LocalizationDefinition::OnLoaded() {
    const auto require = [&](bool isTrue, std::string_view what, std::string_view language = "") {
        if (!isTrue) throw engine::DataError(engine::Format("{0}.json: {1} {2}", Path(), what, language));
    };
    // Has to come first, because the next check dereferences the default language.
    require(defaultLanguage && defaultLanguage->isSupported, "the default language must be a supported one");
    require(HasTextTable(defaultLanguage->smartLocaCode), "there are no texts for", defaultLanguage->smartLocaCode);
    require(customLocaTags && !customLocaTags->identifier.empty(), "needs tags with an identifier");
    for (const LanguageDefinition* const language : languages) {
        // The smartLocaCode is what the options store, so it must lead back to the same language
        // when it is read at the next start. The result is not null, since GetLanguage falls back
        // to the default language checked above.
        const LanguageDefinition* const found = GetLanguage(LanguageCode::Convert(language->smartLocaCode));
        if (found == language) continue;
        throw engine::DataError(engine::Format(
            "{0}.json: the smartLocaCode '{1}' leads to {2}. It consists of the languageId and, if other languages "
            "have that, too, a region of the languageCodes, as in pt-br",
            language->Path(), language->smartLocaCode, found->Path()));
    }
}

void LocalizationConfig::Describe(engine::Description<LocalizationConfig>& d) {
    d.Base<AConfigDefinition>().Fields<&LocalizationConfig::locaDefinition>();
}

void LocalizationConfig::Bind(core::ContextBinder& binder) {
    if (!locaDefinition) throw engine::MissingArgumentError("locaDefinition");
    // The service keeps a reference to the definition, which therefore has to outlive it.
    const auto service = std::make_shared<LocalizationService>(*locaDefinition);
    binder.BindService(service);
    service->Initialize();
}

}
