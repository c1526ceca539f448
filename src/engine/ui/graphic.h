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

// How triangles are put onto what is there. There are no shaders: a look that needs more is made of vertices.
class Material : public Asset {
public:
    static void Describe(Description<Material>& d);
    static const Material& Default();  // of every graphic that was given no other

    std::string name = "Default";
    EBlendMode blendMode = EBlendMode::Normal;
    Color color;                             // multiplies that of the graphic
    std::shared_ptr<const Picture> picture;  // of meshes made in code
};

// From back to front.
enum class ESortingLayer { Character, Default, VFX, UI, Popup, Tutorial };

// Where something is drawn among all others. The hierarchy decides between equals.
struct Sorting {
    static void Describe(Description<Sorting>& d);

    ESortingLayer layer = ESortingLayer::Default;
    int order = 0;

    friend auto operator<=>(const Sorting&, const Sorting&) = default;
};

// One that does not exist is reported and read as the default one.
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
    // Whether a touch at this point of its own space means it. As a rule when its rectangle contains the point.
    virtual bool IsHit(Vector2 point) const;

    virtual const Sorting* OwnSorting() const { return nullptr; }  // null: where it stands in the hierarchy

    void SetDirty() { isDirty = true; }  // something changed that its triangles depend on
    const Mesh& GetMesh();               // as it is drawn, all modifiers included

protected:
    virtual void Fill(Mesh& mesh) = 0;             // which is empty
    virtual bool IsOutdated() { return false; }    // asked each time, for changes that nobody tells
    virtual bool IsText() const { return false; }  // then it is put on whole pixels while it rests

    // How many pixels a unit of its own space has on the screen. Who draws for that size overrides IsOutdated with
    // HasNewSize: while something grows or shrinks, it is stretched, and made anew when it rests or looks too coarse.
    float PixelsPerUnit() const { return pixelsPerUnit; }
    bool HasNewSize();

    void OnCreated() override;  // a class that overrides one of these calls it, too
    void OnDestroyed() override;
    void OnFieldsSet() override { SetDirty(); }

private:
    friend class Stage;

    // What it was last drawn with, and what became of its vertices.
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
    Matrix lastToScreen;  // before it was put on whole pixels
    std::vector<Vertex> onScreen;
    Rect bounds;  // on the screen; empty when there is nothing to see
};

// A component beside a graphic that changes its triangles. Several do so one after the other, as they stand on the
// object. Call the graphic's SetDirty when the result would be another one.
class IMeshModifier {
public:
    virtual ~IMeshModifier() = default;
    virtual void ModifyMesh(Mesh& mesh) = 0;
};

// A component beside a graphic that may let touches through to what is behind.
class ITouchFilter {
public:
    virtual ~ITouchFilter() = default;
    virtual bool AcceptsTouch(Vector2 screenPoint) = 0;
};

// What has its own place in the order, wherever it stands: sprites in the world, particles, trails, figures. It needs
// no canvas.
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
