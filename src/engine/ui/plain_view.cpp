/*
 * Makes a simple view for any described class on first request and keeps it for later ones.
 * `GetPlainView` looks in the cache and otherwise lets a `Builder` make the object, add the
 * component and fill each field that can refer to something. Such a field gets an existing part of
 * the visual style's template, or a new object, which may be a nested view made the same way.
 * Names of fields that stay unfilled are gathered and logged.
 */
#include "engine/ui/plain_view.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <set>
#include <unordered_map>

#include "engine/log.h"
#include "engine/scenes.h"
#include "engine/ui/label.h"
#include "engine/ui/visual_style.h"

namespace quintara::engine {

std::string Caption(std::string_view name) {
    std::string caption;
    for (const char letter : name) {
        const bool isUpper = std::isupper(static_cast<unsigned char>(letter));
        // Only a step from a lower case letter to an upper case one gets a space: "startButton"
        // becomes "Start Button", while "HPBar" stays whole.
        if (isUpper && !caption.empty() && std::islower(static_cast<unsigned char>(caption.back()))) caption += ' ';
        caption += caption.empty() ? static_cast<char>(std::toupper(static_cast<unsigned char>(letter))) : letter;
    }
    return caption;
}

namespace {

// The class that a field refers to, by the name of the field's type: "Ref<quintara::engine::Label>".
std::string_view ReferredClass(const FieldType& type) {
    std::string_view name = type.key.Name();
    name = name.substr(name.find('<') + 1);
    name = name.substr(0, name.rfind('>'));
    // Looks for the namespace only before an inner '<', so that "a::List<b::C>" gives "List<b::C>"
    // and not "C>".
    const auto colon = name.substr(0, name.find('<')).rfind("::");
    return colon == name.npos ? name : name.substr(colon + 2);
}

// Makes one plain view.
class Builder {
public:
    explicit Builder(SceneObject& templates) : templates(templates) {}

    SceneObject& Make(const Class& type, std::string_view name, SceneObject& parent) {
        SceneObject& view = MakeObject(VisualStyle::Current().FindPlainView(type), name, parent);
        if (view.Get<Component>(type)) return view;  // the template from the visual style has the component already
        // Holds the classes being made from the outermost inwards, for `FillField` to check. It
        // has to be popped once the fields are filled, as the same class may appear again beside
        // this one.
        wayDown.push_back(&type);
        Component& component = view.Add(type);
        const auto contents = FindTagged(view, "Content");
        Places places{contents.empty() ? view : *contents.front(), FindTagged(view, "Part")};
        // The cast gives the address of the complete object, from which the field and base
        // accessors of `type` start. A plain `Component*` can point elsewhere when there are
        // several bases.
        Fill(type, dynamic_cast<void*>(&component), places);
        component.OnFieldsSet();
        wayDown.pop_back();
        return view;
    }

    const std::string& Missing() const { return missing; }

private:
    struct Places {
        SceneObject& content;             // the parent of new parts
        std::vector<SceneObject*> parts;  // existing parts that no field uses yet
    };

    static SceneObject& MakeObject(const std::string& path, std::string_view name, SceneObject& parent) {
        SceneObject& object = path.empty() ? NewObject(std::string(name), &parent)
                                           : Instantiate(The<Assets>().LoadTemplate(path), &parent);
        object.name = name;
        auto* const label = object.GetBelow<Label>();
        if (label && label->Text().empty()) label->SetText(Caption(name));
        return object;
    }

    static std::vector<SceneObject*> FindTagged(SceneObject& view, std::string_view tag) {
        std::vector<SceneObject*> found;
        for (Transform* each : view.GetAllBelow<Transform>()) {
            if (each->Object().tag == tag) found.push_back(&each->Object());
        }
        return found;
    }

    void Fill(const Class& type, void* object, Places& places) {
        for (const auto& base : type.bases) Fill(base.type, base.up(object), places);
        std::set<std::string_view> filled;
        const std::function<void(const Class::Field&)> fill = [&](const Class::Field& field) {
            if (!field.type->refer || !filled.insert(field.name).second) return;
            const auto container =
                std::ranges::find(type.fields, std::string(field.name) + "Container", &Class::Field::name);
            // The container goes first, so that `FillField` can find it by name and put this
            // field's object into it. For "rows" that is "rowsContainer". `filled` then skips it
            // when the loop reaches it.
            if (container != type.fields.end()) fill(*container);
            FillField(field, field.at(object), places);
        };
        for (const auto& field : type.fields) fill(field);
    }

    void FillField(const Class::Field& field, void* reference, Places& places) {
        const auto name = ReferredClass(*field.type);
        // Without its first letter the ending fits both "template" and "rowTemplate". Such objects
        // go under the root for templates, not into the visible content, and take no existing
        // part.
        const bool isTemplate = field.name.ends_with("emplate");
        SceneObject* const container = places.content.Find(std::string(field.name) + "Container");
        SceneObject& parent = isTemplate ? templates : container ? *container : places.content;
        if (name == "SceneObject" || name == "Transform") {
            field.type->refer(
                reference, MakeObject(VisualStyle::Current().FindPlainView(ClassOf<Transform>()), field.name, parent));
            return;
        }
        for (auto part = places.parts.begin(); part != places.parts.end() && !isTemplate; ++part) {
            // The field itself decides whether the part suits it. A part that is taken leaves the
            // list, so that no second field gets it.
            if (!field.type->refer(reference, **part)) continue;
            places.parts.erase(part);
            return;
        }
        const Class* const type = Classes::Find(name);
        // A class that is already on the way down is refused. Otherwise a class that refers to
        // itself, directly or through another, would be made without end.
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
    // In the scene for templates the views stay apart from the scenes in use.
    PlainViews() { The<SceneSystem>().MoveToScene(root, The<SceneSystem>().Templates()); }

    SceneObject& root = NewObject("Plain views");
    std::unordered_map<const Class*, SceneObject*> views;
};

}

SceneObject& GetPlainView(const Class& type) {
    auto& made = The<PlainViews>();
    // The reference stays valid even if the map grows, as an `unordered_map` does not move its
    // elements.
    SceneObject*& view = made.views[&type];
    if (!view) {
        Builder builder(made.root);
        view = &builder.Make(type, type.name, made.root);
        // Logged once for each class, since later calls find the view in the map. Each missing
        // name brings its own leading space.
        if (!builder.Missing().empty()) Log::Message("The plain view of '{0}' lacks{1}", type.name, builder.Missing());
    }
    return *view;
}

}
