#include "engine/ui/plain_view.h"

#include <algorithm>
#include <cctype>
#include <unordered_map>

#include "engine/log.h"
#include "engine/scenes.h"
#include "engine/ui/label.h"
#include "engine/ui/visual_style.h"

namespace quintara::engine {

namespace {

// "buyButton" as "Buy Button".
std::string Caption(std::string_view name) {
    std::string caption;
    for (const char letter : name) {
        const bool isUpper = std::isupper(static_cast<unsigned char>(letter));
        if (isUpper && !caption.empty() && std::islower(static_cast<unsigned char>(caption.back()))) caption += ' ';
        caption += caption.empty() ? static_cast<char>(std::toupper(static_cast<unsigned char>(letter))) : letter;
    }
    return caption;
}

// The class that a field refers to, by the name of the field's type: "Ref<quintara::engine::Label>".
std::string_view ReferredClass(const FieldType& type) {
    std::string_view name = type.key.Name();
    name = name.substr(name.find('<') + 1);
    name = name.substr(0, name.rfind('>'));
    const auto colon = name.substr(0, name.find('<')).rfind("::");
    return colon == name.npos ? name : name.substr(colon + 2);
}

// Makes one plain view.
class Builder {
public:
    explicit Builder(SceneObject& templates) : templates(templates) {}

    SceneObject& Make(const Class& type, std::string_view name, SceneObject& parent) {
        SceneObject& view = MakeObject(VisualStyle::Current().FindPlainView(type), name, parent);
        if (view.Get<Component>(type)) return view;  // the visual style knows the class itself
        wayDown.push_back(&type);
        Component& component = view.Add(type);
        std::vector<SceneObject*> free;  // what the style gives to all views of the kind
        for (Transform* each : view.GetAllBelow<Transform>()) free.push_back(&each->Object());
        Fill(type, dynamic_cast<void*>(&component), {view, ContentOf(view), std::move(free)});
        component.OnFieldsSet();
        wayDown.pop_back();
        return view;
    }

    const std::string& Missing() const { return missing; }

private:
    struct View {
        SceneObject& object;
        SceneObject& content;  // where its parts go
        std::vector<SceneObject*> free;
    };

    static SceneObject& MakeObject(const std::string& path, std::string_view name, SceneObject& parent) {
        SceneObject& object = path.empty() ? NewObject(std::string(name), &parent)
                                           : Instantiate(The<Assets>().LoadTemplate(path), &parent);
        object.name = name;
        auto* const label = object.GetBelow<Label>();
        if (label && label->Text().empty()) label->SetText(Caption(name));
        return object;
    }

    static SceneObject& ContentOf(SceneObject& view) {
        for (Transform* each : view.GetAllBelow<Transform>()) {
            if (each->Object().tag == "Content") return each->Object();
        }
        return view;
    }

    void Fill(const Class& type, void* object, View view) {
        const auto fillThose = [&](bool areContainers) {
            for (const auto& field : type.fields) {
                if (field.type->refer && field.name.ends_with("Container") == areContainers) {
                    FillField(field, field.at(object), view);
                }
            }
        };
        for (const auto& base : type.bases) Fill(base.type, base.up(object), view);
        fillThose(true);  // first, for what belongs into them
        fillThose(false);
    }

    void FillField(const Class::Field& field, void* reference, View& view) {
        const auto name = ReferredClass(*field.type);
        const bool isTemplate = field.name.ends_with("emplate");
        SceneObject* const container = view.content.Find(std::string(field.name) + "Container");
        SceneObject& parent = isTemplate ? templates : container ? *container : view.content;
        if (name == "SceneObject" || name == "Transform") {
            field.type->refer(
                reference, MakeObject(VisualStyle::Current().FindPlainView(ClassOf<Transform>()), field.name, parent));
            return;
        }
        for (SceneObject*& each : view.free) {
            if (isTemplate || !each || !field.type->refer(reference, *each)) continue;
            each = nullptr;
            return;
        }
        const Class* const type = Classes::Find(name);
        const bool canBeMade = type && type->make && type->IsA(TypeKey::Of<Component>()) &&
                               std::ranges::find(wayDown, type) == wayDown.end();
        if (!canBeMade || !field.type->refer(reference, Make(*type, field.name, parent))) {
            missing += " " + std::string(field.name);
        }
    }

    SceneObject& templates;
    std::vector<const Class*> wayDown;
    std::string missing;
};

struct PlainViews {
    PlainViews() { The<SceneSystem>().MoveToScene(root, The<SceneSystem>().Templates()); }

    SceneObject& root = NewObject("Plain views");
    std::unordered_map<const Class*, SceneObject*> views;
};

}

SceneObject& GetPlainView(const Class& type) {
    auto& made = The<PlainViews>();
    SceneObject*& view = made.views[&type];
    if (!view) {
        Builder builder(made.root);
        view = &builder.Make(type, type.name, made.root);
        if (!builder.Missing().empty()) Log::Message("The plain view of '{0}' lacks{1}", type.name, builder.Missing());
    }
    return *view;
}

}
