#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/scene_context.h"
#include "ui/localization/localization_service.h"

namespace quintara::ui {

class FontIdLookUpDefinition;

// "pt_BR" taken apart: "pt" and "br", which may be empty.
struct LanguageCode {
    std::string languageId, regionId;

    static LanguageCode Convert(std::string_view code);
};

// As "de_DE", from the environment. What is no language, as "C", gives the default one.
std::string DeviceLanguage();

// A short form for tags in the tables: "[em]now[/em]" may stand for "<color=#FFD36B>now</color>".
struct CustomTag {
    static void Describe(engine::Description<CustomTag>& d);

    std::string prefix, suffix, replacementPrefix, replacementSuffix;
};

class CustomTagDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<CustomTagDefinition>& d);

    std::string identifier;  // only a text that contains it is searched for tags
    std::vector<CustomTag> customTags;
};

// Which languages the game has, and how their texts are written.
class LocalizationDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<LocalizationDefinition>& d);

    // The one for the region, or else for its language, or else the default one.
    const LanguageDefinition* GetLanguage(const LanguageCode& code) const;

    const LanguageDefinition* defaultLanguage = nullptr;
    std::vector<const LanguageDefinition*> languages;
    const CustomTagDefinition* customLocaTags = nullptr;
    const FontIdLookUpDefinition* fontLookUp = nullptr;

protected:
    void OnLoaded() override;
};

// Puts the localization service into the core context, behind the options.
class LocalizationConfig : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<LocalizationConfig>& d);
    void Bind(core::ContextBinder& binder) override;

private:
    const LocalizationDefinition* locaDefinition = nullptr;
};

}
