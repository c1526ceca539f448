#pragma once

#include <compare>
#include <string_view>

#include "engine/assets.h"
#include "engine/component.h"
#include "engine/ui/mesh.h"

namespace quintara::engine {

inline bool operator==(const Matrix& a, const Matrix& b) {
    return a.x == b.x && a.y == b.y && a.z == b.z && a.origin == b.origin;
}

// How triangles are blended with the background. There are no shaders: more complex looks are built from vertices.
class Material : public Asset {
public:
    static void Describe(Description<Material>& d);
    static const Material& Default();  // used by graphics that have no material of their own

    std::string name = "Default";
    EBlendMode blendMode = EBlendMode::Normal;
    Color color;                             // multiplies that of the graphic
    std::shared_ptr<const Picture> picture;  // for meshes made in code
};

// From back to front.
enum class ESortingLayer { Character, Default, VFX, UI, Popup, Tutorial };

// The place in the drawing order: by layer, then by `order`, then by the hierarchy.
struct Sorting {
    static void Describe(Description<Sorting>& d);

    ESortingLayer layer = ESortingLayer::Default;
    int order = 0;

    friend auto operator<=>(const Sorting&, const Sorting&) = default;
};

// An unknown name is logged and gives the default layer.
ESortingLayer SortingLayerFromName(std::string_view name);

// The base of everything that is drawn. It makes its triangles when they are first needed and after each change.
//
// Graphics are drawn in the order of the hierarchy, what comes later in front. They need a canvas above them.
class Graphic : public Component {
public:
    static void Describe(Description<Graphic>& d);

    Color GetColor() const { return color; }
    void SetColor(Color value);
    const Material& GetMaterial() const { return material ? *material : Material::Default(); }
    void SetMaterial(const Material* value) { material = value; }  // null: the default one

    // A touch target keeps touches from what is behind it, whether anybody listens or not.
    bool IsTouchTarget() const { return isTouchTarget; }
    void SetTouchTarget(bool value) { isTouchTarget = value; }
    // Whether a touch at this point, in the graphic's own space, hits it. By default the rectangle decides.
    virtual bool IsHit(Vector2 point) const;

    virtual const Sorting* OwnSorting() const { return nullptr; }  // null: where it stands in the hierarchy

    void SetDirty() { isDirty = true; }  // something changed that its triangles depend on
    const Mesh& GetMesh();               // as it is drawn, all modifiers included

protected:
    virtual void Fill(Mesh& mesh) = 0;  // `mesh` is empty
    // Called before each use of the mesh, to notice changes without `SetDirty`.
    virtual bool IsOutdated() { return false; }
    virtual bool IsText() const { return false; }  // texts are aligned to whole pixels while they do not move

    // How many screen pixels a unit of its own space has. A graphic that is made for a certain size overrides
    // `IsOutdated` with `HasNewSize`: while its size on the screen changes, it is only stretched. It is made anew when
    // the change ends or the graphic looks too coarse.
    float PixelsPerUnit() const { return pixelsPerUnit; }
    bool HasNewSize();

    void OnCreated() override;  // overrides must call the base function
    void OnDestroyed() override;
    void OnFieldsSet() override { SetDirty(); }

private:
    friend class Stage;

    // How it was drawn last, to notice changes.
    struct Look {
        Matrix toScreen;
        Color color;
        EBlendMode blendMode = EBlendMode::Normal;
        int meshVersion = 0;

        friend bool operator==(const Look&, const Look&) = default;
    };

    Color color;
    bool isTouchTarget = true;
    const Material* material = nullptr;

    bool isDirty = true;
    Rect filledRect;
    float pixelsPerUnit = 1, lastPixelsPerUnit = 1, filledPixelsPerUnit = 1;
    Mesh mesh;
    int meshVersion = 0;
    Look look;
    Matrix lastToScreen;  // before the alignment to whole pixels
    std::vector<Vertex> onScreen;
    Rect bounds;  // on the screen; empty when there is nothing to see
};

// Changes the triangles of a graphic on the same object. Several modifiers are applied in the order of the components.
// They call the graphic's `SetDirty` when their result would change.
class IMeshModifier {
public:
    virtual ~IMeshModifier() = default;
    virtual void ModifyMesh(Mesh& mesh) = 0;
};

// A component that can let touches pass through a graphic on the same object.
class ITouchFilter {
public:
    virtual ~ITouchFilter() = default;
    virtual bool AcceptsTouch(Vector2 screenPoint) = 0;
};

// The base of graphics that are sorted by themselves instead of by the hierarchy: sprites in the world, particles,
// trails, figures. They need no canvas.
class WorldGraphic : public Graphic {
public:
    static void Describe(Description<WorldGraphic>& d);
    WorldGraphic() { SetTouchTarget(false); }

    Sorting GetSorting() const { return sorting; }
    void SetSorting(Sorting value) { sorting = value; }
    const Sorting* OwnSorting() const final { return &sorting; }

private:
    Sorting sorting;
};

}
