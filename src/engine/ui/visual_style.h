#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/assets.h"
#include "engine/component.h"

namespace quintara::engine {

// How the game looks, defined once in assets/style/style.json: colours, and looks, which are fields of components.
//
//     "colors": {"Gold": "#E8C98A"},     "$Gold" in all data
//     "looks": {"Heading": {"Label": {"font": "Heading", "size": 64, "color": "$Gold"}}},
//     "plainViews": {"Button": "style/button"}
//
// A template gives a look to an object with {"type": "Styled", "look": "Heading"}.
class VisualStyle : public Asset {
public:
    static void Describe(Description<VisualStyle>& d);
    static const VisualStyle& Current() { return The<Assets>().Load<VisualStyle>("style/style"); }

    const Color* FindColor(std::string_view name) const;

    // Sets the look's fields on those components that the object has.
    void Apply(std::string_view look, SceneObject& object) const;

    // The path of the template for a class without an authored view, or for its nearest base that has one. Empty if
    // there is none.
    std::string FindPlainView(const Class& type) const;

    struct Looks {};  // they are read when they are needed

protected:
    void OnLoaded() override;

private:
    std::map<std::string, Color> colors;
    std::map<std::string, std::string> plainViews;
    Looks looks;
    std::unique_ptr<JsonDocument> document;
};

template<> struct Codec<VisualStyle::Looks> : detail::PlainCodec<VisualStyle::Looks> {
    static void Read(VisualStyle::Looks&, const JsonValue&) {}
    static void Write(const VisualStyle::Looks&, JsonWriter& json) { json.Null(); }
};

// Gives its object a look of the visual style. Fields that the data sets next to it override the look. A template that
// is based on another one may override other fields, or choose another look.
class Styled : public Component {
public:
    static void Describe(Description<Styled>& d);
    void SetLook(std::string name);
    void OnFieldsSet() override;

private:
    std::string look;
    std::string applied;  // described, so that a copy does not apply the look again
};

}
