#pragma once

#include <memory>
#include <string>

#include "engine/ui/shapes.h"
#include "engine/ui/world_graphics.h"

namespace quintara::toolbox {

// Builds a mesh in code and shows it beside itself, outside of any canvas. Its shapes are 1 unit wide and high; the
// object's scale gives them their size.
class BaseMeshGenerator : public engine::Component {
public:
    static void Describe(engine::Description<BaseMeshGenerator>& d);

    void GenerateMesh();  // unless it is inactive
    void SetMeshDirty();  // rebuilds it now, or once it is active

protected:
    virtual std::string MeshName() const { return "Procedural Mesh"; }
    virtual void GenerateMeshData(engine::Mesh& mesh) = 0;  // which is empty

    // Shapes are described from behind: what has a positive x is seen on the left.
    static void AddVertex(engine::Mesh& mesh, engine::Vector2 position, engine::Color color, engine::Vector2 uv) {
        mesh.vertices.push_back({{-position.x, position.y}, color, uv});
    }

    void OnEnabled() override;
    void OnFieldsSet() override { SetMeshDirty(); }  // animated values, too

private:
    const engine::Material* material = nullptr;
    std::shared_ptr<engine::SharedMesh> mesh;  // its own: other objects may show the one that the filter had before
    bool dirty = true;
};

// A disc or a ring, from the left on as far as it is filled. It shows the left half of its material's picture: a disc
// with a soft edge there makes a smooth circle.
class MeshCircle : public BaseMeshGenerator {
public:
    static constexpr float Radius = 0.5f;
    static void Describe(engine::Description<MeshCircle>& d);

    engine::Color GetColor() const { return color; }
    void SetColor(engine::Color value) { Set(color, value); }
    int FillPercent() const { return fillPercent; }
    void SetFillPercent(int value) { Set(fillPercent, value); }
    bool Fill() const { return fill; }  // a disc, or else a ring
    void SetFill(bool value) { Set(fill, value); }
    float Thickness() const { return thickness; }  // of the ring, as a share of the radius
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

// Two colours over an area, from the left to the right or from the bottom to the top. The offsets are the shares at
// both ends that stay solid.
struct RectangularGradient {
    static void Describe(engine::Description<RectangularGradient>& d);

    GradientModes gradientMode = GradientModes::Horizontal;
    engine::Color startColor;
    float startOffset = 0;
    engine::Color endColor{0, 0, 0, 1};
    float endOffset = 0;
};

// Shows it after each call, not when the fields of the gradient are written one by one.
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
