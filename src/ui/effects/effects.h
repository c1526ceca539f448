#pragma once

#include "engine/particles/particle_system.h"
#include "engine/scene_object.h"
#include "engine/ui/graphic.h"
#include "toolbox/views/procedural_meshes.h"

namespace quintara::ui {

// The base of what changes the triangles of the graphic beside it.
class UIMeshEffect : public engine::Component, public engine::IMeshModifier {
public:
    void SetVerticesDirty();  // after a change that the graphic does not know of
    void ModifyMesh(engine::Mesh& mesh) override;
    void OnFieldsSet() override { SetVerticesDirty(); }

protected:
    // Only while it is active, and if there is an area to work on. The bounds contain the object's place.
    virtual void ChangeMesh(engine::Mesh&, const engine::Rect& /*bounds*/) {}

    void OnEnabled() override { SetVerticesDirty(); }
    void OnDisabled() override { SetVerticesDirty(); }
};

// Two colours over the rectangle of a graphic, whatever shape that had. They multiply its own. Fields that are written
// one by one show with the graphic's next change.
class RectangularUIGradient : public UIMeshEffect, public toolbox::RectangularGradient {
public:
    static void Describe(engine::Description<RectangularUIGradient>& d);
    void SetColors(engine::Color start, engine::Color end);

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;
};

// How a text looks that says something special.
struct TMP_MaterialColor {
    static void Describe(engine::Description<TMP_MaterialColor>& d);

    const engine::Material* textMaterial = nullptr;
    engine::Color textColor;
};

// Lets its particles fly for a while, and then pulls them all to one place.
class ImplodingEmitter : public engine::Component {
public:
    static void Describe(engine::Description<ImplodingEmitter>& d);

    engine::Ref<engine::Transform> targetPos;

protected:
    void OnStarted() override;

private:
    engine::Routine Implode();

    std::string targetName;  // if set, the object with this name is used instead of `targetPos`
    float waitTime = 0, randomTimeWaitMin = 0, randomTimeWaitMax = 0;
    float timeMultiplicator = 1, randomTimeMin = 1, randomTimeMax = 1;  // the pull grows with the time
};

}
