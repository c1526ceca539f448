/*
 * Turns scene and template files into trees of scene objects, in two phases. `Build` and `Fill`
 * call each other down the tree, creating objects or changing those copied from a template, while
 * `Resolve` puts references to objects of the same file into `pending`. Only when the whole tree
 * stands does `ResolveAll` look up those objects, hand them to the waiting fields and tell the
 * components that their fields are set. Each file gets a builder of its own, so its references are
 * searched only below its own roots.
 */
#include "engine/object_builder.h"

#include <algorithm>
#include <memory>
#include <span>

#include "engine/assets.h"
#include "engine/scenes.h"
#include "engine/text.h"
#include "engine/ui/visual_style.h"

namespace quintara::engine {

void ObjectBuilder::BuildScene(Scene& scene) {
    const std::string file = "scenes/" + scene.Name() + ".json";
    JsonDocument document(file, The<Assets>().ReadFile(file));
    ObjectBuilder builder;
    // Must be set before `Build`, since the references met while reading fields come back to this
    // builder through it.
    document.resolver = &builder;
    document.isStrict = true;
    const auto objects = document.Root().Find("objects");
    if (!objects) document.Root().Fail("needs its \"objects\"");
    std::vector<SceneObject*> roots;
    for (std::size_t i = 0; i < objects->Size(); ++i) roots.push_back(&builder.Build((*objects)[i], nullptr, scene));
    builder.ResolveAll(file, roots);
}

// The path comes without ".json". The document's root is itself the one object, which is put
// without a parent into the scene that holds the templates.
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

// Attaches the object before filling it, because `FillChildren` takes the scene for new children
// from `GetScene`. A name in the data replaces that of the copied template; without a template, a
// missing name becomes "Object".
SceneObject& ObjectBuilder::Build(const JsonValue& json, SceneObject* parent, Scene& scene) {
    auto& system = The<SceneSystem>();
    const auto templatePath = json.Find("template");
    const auto name = json.Find("name");
    std::unique_ptr<SceneObject> made;
    if (templatePath) {
        try {
            made = system.Copy(The<Assets>().LoadTemplate(std::string(templatePath->Text())));
        } catch (const DataError& error) {
            // Reports the error again at the place that named the template, so that the author
            // finds the line to change.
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

namespace {

// The first item that passes the test and was not taken before; null when there is none.
template<class T, class F>
T* FindFree(std::span<const std::unique_ptr<T>> items, const std::vector<T*>& taken, const F& test) {
    // Skipping the taken items lets repeated entries match one after the other: the second "Row"
    // in the data gets the second "Row" of the copy instead of changing the first one again.
    for (const auto& item : items) {
        if (test(*item) && std::ranges::find(taken, item.get()) == taken.end()) return item.get();
    }
    return nullptr;
}

// Refuses a missing type, an unknown one, one that has no `make` and one that is not derived from
// `Component`.
const Class& ComponentClassOf(const JsonValue& json) {
    const auto typeName = json.Find("type");
    const Class* const type = typeName ? Classes::Find(typeName->Text()) : nullptr;
    if (!type || !type->make || !type->IsA(TypeKey::Of<Component>())) {
        json.Fail(Format("'{0}' is no component", typeName ? typeName->Text() : ""));
    }
    return *type;
}

// A copy of a template already has components. The data changes them, and each further item of the same class adds
// another one.
void FillComponents(SceneObject& object, const JsonValue& list) {
    // `items` and `components` run in parallel: index i in both belongs to the same entry. All
    // components are found or added before any field is read.
    std::vector<JsonValue> items;
    std::vector<Component*> components;
    for (std::size_t i = 0; i < list.Size(); ++i) {
        const Class& type = ComponentClassOf(items.emplace_back(list[i]));
        // Compares the exact class, so an entry never changes a component of a derived class.
        const auto isOfClass = [&](const Component& each) { return &Classes::Of(each) == &type; };
        Component* const existing = FindFree(object.Components(), components, isOfClass);
        components.push_back(existing ? existing : &object.Add(type));
    }
    const auto read = [&](bool areLooks) {
        for (std::size_t i = 0; i < items.size(); ++i) {
            auto* const look = dynamic_cast<Styled*>(components[i]);
            if ((look != nullptr) != areLooks) continue;
            // The cast to `void*` yields the start of the complete object. The `Component` part
            // may lie elsewhere in a class with several bases, and the class description needs the
            // address of the whole.
            Classes::Of(*components[i]).Read(dynamic_cast<void*>(components[i]), items[i]);
            // A look takes effect here, before the second pass. `ResolveAll` calls `OnFieldsSet`
            // again for every component, so implementations must tolerate repeated calls.
            if (look) look->OnFieldsSet();
        }
    };
    read(true);  // first, because other fields may override the look
    read(false);
}

}

// Serves new objects and existing children alike. Members take effect in the order of the file,
// and an unknown one is an error, so that a misspelt key does not go unnoticed.
void ObjectBuilder::Fill(SceneObject& object, const JsonValue& json) {
    for (std::size_t i = 0; i < json.Size(); ++i) {
        const JsonValue member = json[i];
        const auto key = member.Key();
        if (key == "name" || key == "template") {
            continue;  // Build has read them
        } else if (key == "active") {
            object.SetActive(member.Bool());
        } else if (key == "tag") {
            object.tag = member.Text();
        } else if (key == "layer") {
            object.layer = member.Text();
        } else if (key == "transform") {
            ClassOf<Transform>().Read(&object.GetTransform(), member);
        } else if (key == "components") {
            FillComponents(object, member);
        } else if (key == "children") {
            FillChildren(object, member);
        } else {
            member.Fail("an object has no such member");
        }
    }
}

void ObjectBuilder::FillChildren(SceneObject& object, const JsonValue& list) {
    std::vector<SceneObject*> children;
    for (std::size_t i = 0; i < list.Size(); ++i) {
        const JsonValue item = list[i];
        const auto name = item.Find("name");
        // An item without a name matches nothing and therefore always becomes a new child.
        const auto hasName = [&](const SceneObject& each) { return name && each.name == name->Text(); };
        SceneObject* child = FindFree(object.Children(), children, hasName);
        if (child)
            Fill(*child, item);
        else
            child = &Build(item, &object, *object.GetScene());
        // New children are noted too; otherwise a later item of the same name would change them
        // instead of adding its own.
        children.push_back(child);
    }
}

// Splits "@Title/Frame:Image" at the last colon into the class `Image` and "@Title/Frame", which
// waits as "Title/Frame". Without a colon the type stays null. Text without "@" is the path of a
// template, which is loaded and applied at once.
void ObjectBuilder::Resolve(const JsonValue& reference, Apply apply) {
    auto text = reference.Text();
    const Class* type = nullptr;
    if (const auto colon = text.rfind(':'); colon != text.npos) {
        type = Classes::Find(text.substr(colon + 1));
        if (!type) reference.Fail(Format("there is no class '{0}'", text.substr(colon + 1)));
        text = text.substr(0, colon);
    }
    if (text.starts_with('@')) {
        // The object may come later in the file, so the lookup has to wait. The place is kept as
        // text for the error message.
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
    // Compares whole names from the end: for "Title/Frame" the object must be called "Frame" and
    // its parent "Title". Without a slash, `npos + 1` wraps to 0 and the whole path is the name.
    const auto slash = path.rfind('/');
    if (!object || object->name != path.substr(slash + 1)) return false;
    return slash == path.npos || HasPath(object->Parent(), path.substr(0, slash));
}

}

void ObjectBuilder::ResolveAll(const std::string& file, const std::vector<SceneObject*>& roots) {
    // The keys are views of the objects' own names, so no object may be renamed or destroyed while
    // this map is in use.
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
        // Only objects with the path's last name are candidates, which saves searching the whole
        // tree for each reference.
        const auto [first, last] = byName.equal_range(std::string_view(path).substr(path.rfind('/') + 1));
        for (auto each = first; each != last; ++each) {
            if (HasPath(each->second, path)) found.push_back(each->second);
        }
        SceneObject* target = found.empty() ? nullptr : found[0];
        for (SceneObject* each : found) {
            if (each->Path() == path) target = each;  // a complete path is unambiguous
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
    // Comes last, so that components see their references already filled in.
    for (SceneObject* root : roots) {
        for (Component* component : root->GetAllBelow<Component>()) component->OnFieldsSet();
    }
}

}
