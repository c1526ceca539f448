#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/messaging/scene_context.h"
#include "ui/localization/localization_service.h"

namespace quintara::ui {

class FontIdLookUpDefinition;

// "pt_BR" is split into "pt" and "br". The region may be empty.
struct LanguageCode {
    std::string languageId, regionId;

    static LanguageCode Convert(std::string_view code);
};

// The language of the environment, such as "de_DE". It may also be "C", or empty if none is set.
std::string DeviceLanguage();

// The language and region of the environment as in an HTTP header, such as "de-DE". The region may be missing.
std::string DeviceLanguageTag();

// A short form of tags in translated texts: "[em]now[/em]" may stand for "<color=#FFD36B>now</color>".
struct CustomTag {
    static void Describe(engine::Description<CustomTag>& d);

    std::string prefix, suffix, replacementPrefix, replacementSuffix;
};

class CustomTagDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<CustomTagDefinition>& d);

    std::string identifier;  // tags are only replaced in texts that contain this
    std::vector<CustomTag> customTags;
};

// The languages of the game and their settings.
class LocalizationDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<LocalizationDefinition>& d);

    // Returns the language for the region, or else for the language id, or else the default one.
    const LanguageDefinition* GetLanguage(const LanguageCode& code) const;

    const LanguageDefinition* defaultLanguage = nullptr;
    std::vector<const LanguageDefinition*> languages;
    const CustomTagDefinition* customLocaTags = nullptr;
    const FontIdLookUpDefinition* fontLookUp = nullptr;

protected:
    void OnLoaded() override;
};

// Binds the localization service. It must come after the options.
class LocalizationConfig : public core::AConfigDefinition {
public:
    static void Describe(engine::Description<LocalizationConfig>& d);
    void Bind(core::ContextBinder& binder) override;

private:
    const LocalizationDefinition* locaDefinition = nullptr;
};

}
