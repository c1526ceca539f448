#include "engine/object_builder.h"

#include <algorithm>
#include <unordered_map>

#include "engine/assets.h"
#include "engine/scenes.h"
#include "engine/text.h"
#include "engine/ui/visual_style.h"

namespace quintara::engine {

void ObjectBuilder::BuildScene(Scene& scene) {
    const std::string file = "scenes/" + scene.Name() + ".json";
    JsonDocument document(file, The<Assets>().ReadFile(file));
    ObjectBuilder builder;
    document.resolver = &builder;
    document.isStrict = true;
    const auto objects = document.Root().Find("objects");
    if (!objects) document.Root().Fail("needs its \"objects\"");
    std::vector<SceneObject*> roots;
    for (std::size_t i = 0; i < objects->Size(); ++i) roots.push_back(&builder.Build((*objects)[i], nullptr, scene));
    builder.ResolveAll(file, roots);
}

SceneObject& ObjectBuilder::BuildTemplate(const std::string& path) {
    JsonDocument document(path + ".json", The<Assets>().ReadFile(path + ".json"));
    ObjectBuilder builder;
    document.resolver = &builder;
    document.isStrict = true;
    Scene& templates = The<SceneSystem>().Templates();
    SceneObject& built = builder.Build(document.Root(), nullptr, templates);
    builder.ResolveAll(document.Name(), {&built});
    return built;
}

SceneObject& ObjectBuilder::Build(const JsonValue& json, SceneObject* parent, Scene& scene) {
    auto& system = The<SceneSystem>();
    const auto templatePath = json.Find("template");
    const auto name = json.Find("name");
    std::unique_ptr<SceneObject> made;
    if (templatePath) {
        try {
            made = system.Copy(The<Assets>().LoadTemplate(std::string(templatePath->Text())));
        } catch (const DataError& error) {
            templatePath->Fail(error.what());
        }
        if (name) made->name = name->Text();
    } else {
        made = system.Make(name ? std::string(name->Text()) : "Object");
    }
    SceneObject& object = system.Attach(std::move(made), parent, scene);
    Fill(object, json);
    return object;
}

void ObjectBuilder::Fill(SceneObject& object, const JsonValue& json) {
    for (std::size_t i = 0; i < json.Size(); ++i) {
        const JsonValue member = json[i];
        const auto key = member.Key();
        if (key == "name" || key == "template") {
            continue;
        } else if (key == "active") {
            object.SetActive(member.Bool());
        } else if (key == "tag") {
            object.tag = member.Text();
        } else if (key == "layer") {
            object.layer = member.Text();
        } else if (key == "transform") {
            ClassOf<Transform>().Read(&object.GetTransform(), member);
        } else if (key == "components") {
            std::vector<Component*> taken;
            std::vector<JsonValue> items;
            for (std::size_t c = 0; c < member.Size(); ++c) {
                const JsonValue& item = items.emplace_back(member[c]);
                const auto typeName = item.Find("type");
                const Class* const type = typeName ? Classes::Find(typeName->Text()) : nullptr;
                if (!type || !type->make || !type->IsA(TypeKey::Of<Component>())) {
                    item.Fail(Format("'{0}' is no component", typeName ? typeName->Text() : ""));
                }
                // The copy of a template has some already; the same class again is one more.
                Component* component = nullptr;
                for (const auto& each : object.Components()) {
                    if (&Classes::Of(*each) == type &&
                        std::find(taken.begin(), taken.end(), each.get()) == taken.end()) {
                        component = each.get();
                        break;
                    }
                }
                if (!component) component = &object.Add(*type);
                taken.push_back(component);
            }
            const auto read = [&](bool areLooks) {
                for (std::size_t c = 0; c < items.size(); ++c) {
                    auto* const look = dynamic_cast<Styled*>(taken[c]);
                    if ((look != nullptr) != areLooks) continue;
                    Classes::Of(*taken[c]).Read(dynamic_cast<void*>(taken[c]), items[c]);
                    if (look) look->OnFieldsSet();
                }
            };
            read(true);  // first, so that other fields can differ from the look
            read(false);
        } else if (key == "children") {
            std::vector<SceneObject*> taken;
            for (std::size_t c = 0; c < member.Size(); ++c) {
                const JsonValue item = member[c];
                const auto childName = item.Find("name");
                SceneObject* child = nullptr;
                for (const auto& each : object.Children()) {
                    if (childName && each->name == childName->Text() &&
                        std::find(taken.begin(), taken.end(), each.get()) == taken.end()) {
                        child = each.get();
                        break;
                    }
                }
                if (child)
                    Fill(*child, item);
                else
                    child = &Build(item, &object, *object.GetScene());
                taken.push_back(child);
            }
        } else {
            member.Fail("an object has no such member");
        }
    }
}

void ObjectBuilder::Resolve(const JsonValue& reference, Apply apply) {
    auto text = reference.Text();
    const Class* type = nullptr;
    if (const auto colon = text.rfind(':'); colon != text.npos) {
        type = Classes::Find(text.substr(colon + 1));
        if (!type) reference.Fail(Format("there is no class '{0}'", text.substr(colon + 1)));
        text = text.substr(0, colon);
    }
    if (text.starts_with('@')) {
        pending.push_back({std::string(text.substr(1)), type, reference.Place(), std::move(apply)});
        return;
    }
    try {
        apply(The<Assets>().LoadTemplate(std::string(text)), type);
    } catch (const DataError& error) {
        reference.Fail(error.what());
    }
}

namespace {

// Whether the object's path ends with these names.
bool HasPath(const SceneObject* object, std::string_view path) {
    const auto slash = path.rfind('/');
    if (!object || object->name != path.substr(slash + 1)) return false;
    return slash == path.npos || HasPath(object->Parent(), path.substr(0, slash));
}

}

void ObjectBuilder::ResolveAll(const std::string& file, const std::vector<SceneObject*>& roots) {
    std::unordered_multimap<std::string_view, SceneObject*> byName;
    const std::function<void(SceneObject&)> collect = [&](SceneObject& object) {
        byName.emplace(object.name, &object);
        for (const auto& child : object.Children()) collect(*child);
    };
    if (!pending.empty()) {
        for (SceneObject* root : roots) collect(*root);
    }
    for (const auto& [path, type, place, apply] : pending) {
        std::vector<SceneObject*> found;
        const auto [first, last] = byName.equal_range(std::string_view(path).substr(path.rfind('/') + 1));
        for (auto each = first; each != last; ++each) {
            if (HasPath(each->second, path)) found.push_back(each->second);
        }
        SceneObject* target = found.empty() ? nullptr : found[0];
        for (SceneObject* each : found) {
            if (each->Path() == path) target = each;  // a whole path is always clear
        }
        if (found.empty()) throw DataError(Format("{0}: {1}: there is no object '{2}'", file, place, path));
        if (found.size() > 1 && target->Path() != path) {
            throw DataError(Format("{0}: {1}: {2} objects are called '{3}'; give more of the path", file, place,
                                   found.size(), path));
        }
        try {
            apply(*target, type);
        } catch (const DataError& error) {
            throw DataError(file + ": " + error.what());
        }
    }
    for (SceneObject* root : roots) {
        for (Component* component : root->GetAllBelow<Component>()) component->OnFieldsSet();
    }
}

}
