#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets.h"
#include "engine/ui/graphic.h"

// Font presets from which authors choose the looks of texts. The running game does not use them.
namespace quintara::ui {

enum class EFontTypes { Medium, Bold };
enum class EFontMaterials { Blueish, MediumBlue, Purple, PurpleBright };

struct FontPreset {
    static void Describe(engine::Description<FontPreset>& d);

    std::string fontAsset;  // "Text" or "Heading"
    const engine::Material* material = nullptr;
};

class FontDefinition : public engine::Asset {
public:
    struct Entry {
        static void Describe(engine::Description<Entry>& d);

        std::string id;
        FontPreset font;
    };
    static void Describe(engine::Description<FontDefinition>& d);

    FontPreset DefaultPreset() const { return {defaultFont, &engine::Material::Default()}; }
    bool HasPreset(std::string_view id) const { return Find(id) != nullptr; }
    std::optional<FontPreset> GetPreset(std::string_view id, bool useDefaultPreset = true) const;

    std::string defaultFont = "Text";
    std::vector<Entry> entries;

private:
    const Entry* Find(std::string_view id) const;
};

// Finds the preset of a text by the names of its font and material.
class FontIdLookUpDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<FontIdLookUpDefinition>& d);

    std::string GetFontId(const std::string& font, const engine::Material& material) const;  // empty if there is none
    void SetFontId(std::string id, const FontPreset& preset);
    void Clear() { entries.clear(); }

private:
    std::map<std::string, std::map<std::string, std::string>> entries;  // ids by font, then by material
};

// Translations for tests.
class DevTranslationDefinition : public engine::Asset {
public:
    static void Describe(engine::Description<DevTranslationDefinition>& d);
    const std::map<std::string, std::string>& GetTranslations() const { return entries; }

private:
    std::map<std::string, std::string> entries;
};

}
