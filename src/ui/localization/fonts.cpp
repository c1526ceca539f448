/*
 * Maps ids to font presets and, the other way round, the names of a font and a material to an id.
 * FontDefinition searches its list in order, so the first of several equal ids wins, while
 * FontIdLookUpDefinition keeps nested maps with one id per pair.
 */
#include "ui/localization/fonts.h"

#include <algorithm>

namespace quintara::ui {

void FontPreset::Describe(engine::Description<FontPreset>& d) {
    d.Fields<&FontPreset::fontAsset, &FontPreset::material>();
}

void FontDefinition::Entry::Describe(engine::Description<Entry>& d) {
    d.Field<&Entry::id>("Id").Field<&Entry::font>("Font");
}

void FontDefinition::Describe(engine::Description<FontDefinition>& d) {
    d.Base<Asset>().Fields<&FontDefinition::defaultFont, &FontDefinition::entries>();
}

const FontDefinition::Entry* FontDefinition::Find(std::string_view id) const {
    const auto found = std::ranges::find(entries, id, &Entry::id);
    return found == entries.end() ? nullptr : &*found;
}

// An unknown id is treated like an empty one, so callers that must notice a miss pass false for
// useDefaultPreset.
std::optional<FontPreset> FontDefinition::GetPreset(std::string_view id, bool useDefaultPreset) const {
    const Entry* const entry = id.empty() ? nullptr : Find(id);
    if (entry) return entry->font;
    return useDefaultPreset ? std::optional(DefaultPreset()) : std::nullopt;
}

void FontIdLookUpDefinition::Describe(engine::Description<FontIdLookUpDefinition>& d) {
    d.Base<Asset>().Fields<&FontIdLookUpDefinition::entries>();
}

std::string FontIdLookUpDefinition::GetFontId(const std::string& font, const engine::Material& material) const {
    const auto materials = entries.find(font);
    if (materials == entries.end()) return "";
    const auto id = materials->second.find(material.name);
    return id == materials->second.end() ? "" : id->second;
}

void FontIdLookUpDefinition::SetFontId(std::string id, const FontPreset& preset) {
    // A preset without a material is filed under the name of the default one, and GetFontId finds
    // it with that.
    const engine::Material& material = preset.material ? *preset.material : engine::Material::Default();
    entries[preset.fontAsset][material.name] = std::move(id);
}

void DevTranslationDefinition::Describe(engine::Description<DevTranslationDefinition>& d) {
    d.Base<Asset>().Fields<&DevTranslationDefinition::entries>();
}

}
