#include "engine/ui/visual_style.h"

#include "engine/scene_object.h"
#include "engine/text.h"

namespace quintara::engine {

void VisualStyle::Describe(Description<VisualStyle>& d) {
    using D = VisualStyle;
    d.Base<Asset>().Fields<&D::colors, &D::looks, &D::plainViews>();
}

void VisualStyle::OnLoaded() {
    const std::string file = Path() + ".json";
    document = std::make_unique<JsonDocument>(file, The<Assets>().ReadFile(file));
    document->isStrict = true;
}

const Color* VisualStyle::FindColor(std::string_view name) const {
    const auto found = colors.find(std::string(name));
    return found == colors.end() ? nullptr : &found->second;
}

void VisualStyle::Apply(std::string_view look, SceneObject& object) const {
    const auto all = document->Root().Find("looks");
    const auto found = all ? all->Find(look) : std::nullopt;
    if (!found) throw DataError(Format("{0}: there is no look '{1}'", document->Name(), look));
    for (std::size_t i = 0; i < found->Size(); ++i) {
        const JsonValue fields = (*found)[i];
        const Class* const type = Classes::Find(fields.Key());
        if (!type) fields.Fail("there is no such class");
        for (const auto& component : object.Components()) {
            const Class& own = Classes::Of(*component);
            if (!own.IsA(type->key)) continue;
            own.Read(dynamic_cast<void*>(component.get()), fields);
            component->OnFieldsSet();
        }
    }
}

std::string VisualStyle::FindPlainView(const Class& type) const {
    const auto own = plainViews.find(std::string(type.name));
    if (own != plainViews.end()) return own->second;
    for (const auto& base : type.bases) {
        if (auto found = FindPlainView(base.type); !found.empty()) return found;
    }
    return "";
}

void Styled::Describe(Description<Styled>& d) { d.Base<Component>().Fields<&Styled::look, &Styled::applied>(); }

void Styled::SetLook(std::string name) {
    look = std::move(name);
    OnFieldsSet();
}

void Styled::OnFieldsSet() {
    if (look == applied) return;
    VisualStyle::Current().Apply(look, Object());
    applied = look;
}

}
