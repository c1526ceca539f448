#pragma once

#include <memory>
#include <string>

#include "engine/ui/shapes.h"
#include "engine/ui/world_graphics.h"

namespace quintara::toolbox {

// Builds a mesh in code and shows it on its own object, outside of any canvas. The shapes are 1 unit wide and high; the
// scale of the object gives them their size.
class BaseMeshGenerator : public engine::Component {
public:
    static void Describe(engine::Description<BaseMeshGenerator>& d);

    void GenerateMesh();  // does nothing while inactive
    void SetMeshDirty();  // rebuilds it now, or once it is active

protected:
    virtual std::string MeshName() const { return "Procedural Mesh"; }
    virtual void GenerateMeshData(engine::Mesh& mesh) = 0;  // `mesh` is empty

    // Shapes are defined as seen from behind: a positive x is on the left.
    static void AddVertex(engine::Mesh& mesh, engine::Vector2 position, engine::Color color, engine::Vector2 uv) {
        mesh.vertices.push_back({{-position.x, position.y}, color, uv});
    }

    void OnEnabled() override;
    void OnFieldsSet() override { SetMeshDirty(); }  // also called when an animation changes fields

private:
    const engine::Material* material = nullptr;
    // Never shared: other objects may use the mesh that the filter had before.
    std::shared_ptr<engine::SharedMesh> mesh;
    bool dirty = true;
};

// A disc or a ring, filled from the left according to `FillPercent`. It uses the left half of its material's picture; a
// disc with a soft edge there gives a smooth circle.
class MeshCircle : public BaseMeshGenerator {
public:
    static constexpr float Radius = 0.5f;
    static void Describe(engine::Description<MeshCircle>& d);

    engine::Color GetColor() const { return color; }
    void SetColor(engine::Color value) { Set(color, value); }
    int FillPercent() const { return fillPercent; }
    void SetFillPercent(int value) { Set(fillPercent, value); }
    bool Fill() const { return fill; }  // true: a disc, false: a ring
    void SetFill(bool value) { Set(fill, value); }
    float Thickness() const { return thickness; }  // of the ring, relative to the radius
    void SetThickness(float value) { Set(thickness, value); }
    int Segments() const { return segments; }
    void SetSegments(int value) { Set(segments, value); }
    bool Counterclockwise() const { return counterclockwise; }
    void SetCounterclockwise(bool value) { Set(counterclockwise, value); }

    void CopyPropertiesFromUiGradient(const engine::CircleGraphic& circle);

protected:
    std::string MeshName() const override { return "Procedural CircleMesh"; }
    void GenerateMeshData(engine::Mesh& mesh) override;

private:
    template<class T> void Set(T& field, T value) {
        field = value;
        SetMeshDirty();
    }

    engine::Color color;
    int fillPercent = 100;
    bool fill = true;
    float thickness = 0.25f;
    int segments = 32;
    bool counterclockwise = true;
};

enum class GradientModes { Horizontal, Vertical };

// Two colours over an area, from left to right or from bottom to top. The offsets are the fractions at both ends that
// have a solid colour.
struct RectangularGradient {
    static void Describe(engine::Description<RectangularGradient>& d);

    GradientModes gradientMode = GradientModes::Horizontal;
    engine::Color startColor;
    float startOffset = 0;
    engine::Color endColor{0, 0, 0, 1};
    float endOffset = 0;
};

// Updates its mesh after each call of these functions, but not when fields of RectangularGradient are changed directly.
class RectangularMeshGradient : public BaseMeshGenerator, public RectangularGradient {
public:
    static constexpr float HalfSize = 0.5f;
    static void Describe(engine::Description<RectangularMeshGradient>& d);

    void CopyPropertiesFromUiGradient(const RectangularGradient& gradient);
    void MultiplyColors(engine::Color color);

protected:
    std::string MeshName() const override { return "Procedural RectangularGradient"; }
    void GenerateMeshData(engine::Mesh& mesh) override;
};

}
