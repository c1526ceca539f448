#pragma once

#include <string>
#include <vector>

#include "engine/scene_object.h"

namespace quintara::engine {

class Scene;

// Builds objects from authored text:
//
//     {
//       "name": "Title", "active": false, "tag": "", "layer": "UI",
//       "template": "widgets/label",                  starts as a copy of that template; what follows changes the copy
//       "transform": { "anchorMin": [0, 1], "anchorMax": [1, 1], "position": [0, -80], "size": [0, 120] },
//       "components": [ { "type": "Label", "text": "Quintara", "frame": "@Title/Frame" } ],
//       "children": [ ... ]                           changes the copy's child of that name, or adds a new one
//     }
//
// "@Title/Frame" refers to an object of the same file by the end of its path, as far as needed to be unique, and
// "@Title/Frame:Image" to its component of that class.
class ObjectBuilder : public ReferenceResolver {
public:
    static void BuildScene(Scene& scene);  // assets/scenes/NAME.json, { "objects": [ ... ] }
    static SceneObject& BuildTemplate(const std::string& path);

    void Resolve(const JsonValue& reference, Apply apply) override;

private:
    struct Pending {
        std::string name;
        const Class* type;
        std::string place;
        Apply apply;
    };

    SceneObject& Build(const JsonValue& json, SceneObject* parent, Scene& scene);
    void Fill(SceneObject& object, const JsonValue& json);
    void FillChildren(SceneObject& object, const JsonValue& list);
    void ResolveAll(const std::string& file, const std::vector<SceneObject*>& roots);

    std::vector<Pending> pending;
};

}
