#pragma once

#include "engine/particles/particle_system.h"
#include "engine/scene_object.h"
#include "engine/ui/graphic.h"
#include "toolbox/views/procedural_meshes.h"

namespace quintara::ui {

// The base of effects that change the triangles of the graphic on their object.
class UIMeshEffect : public engine::Component, public engine::IMeshModifier {
public:
    void SetVerticesDirty();  // call this after changes that the graphic does not notice
    void ModifyMesh(engine::Mesh& mesh) override;
    void OnFieldsSet() override { SetVerticesDirty(); }

protected:
    // Only called while the component is active and the mesh has an area. The bounds include the object's position.
    virtual void ChangeMesh(engine::Mesh&, const engine::Rect& /*bounds*/) {}

    void OnEnabled() override { SetVerticesDirty(); }
    void OnDisabled() override { SetVerticesDirty(); }
};

// Multiplies the colours of a rectangular graphic with a gradient. With offsets, any other shape is replaced by the
// rectangle. Changes of single fields only show when the graphic changes next.
class RectangularUIGradient : public UIMeshEffect, public toolbox::RectangularGradient {
public:
    static void Describe(engine::Description<RectangularUIGradient>& d);
    void SetColors(engine::Color start, engine::Color end);

protected:
    void ChangeMesh(engine::Mesh& mesh, const engine::Rect& bounds) override;
};

// The look of a highlighted text.
struct TMP_MaterialColor {
    static void Describe(engine::Description<TMP_MaterialColor>& d);

    const engine::Material* textMaterial = nullptr;
    engine::Color textColor;
};

// Emits particles for a while, and then pulls all of them to one point.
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
    float timeMultiplicator = 1, randomTimeMin = 1, randomTimeMax = 1;  // the pull increases with time
};

}
