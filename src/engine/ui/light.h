#pragma once

#include <memory>

#include "engine/ui/graphic.h"

namespace quintara::engine {

// Gives the graphic on its object a vertical gradient, and a band of light that an animator can move across it.
class Sheen : public Component, public IMeshModifier {
public:
    static void Describe(Description<Sheen>& d);
    void ModifyMesh(Mesh& mesh) override;

protected:
    void OnFieldsSet() override;

private:
    Color top, bottom, light;
    float place = -1;     // centre of the band: 0 is the left end, 1 the right one
    float width = 0.25f;  // of the band, relative to the graphic
    float slant = 0.5f;   // how far the band leans to the right, relative to the height
};

// Draws the shape of the graphic on its object once more behind it, in one colour: a shadow, or with a `width` also an
// outline.
class Shadow : public Component, public IMeshModifier {
public:
    static void Describe(Description<Shadow>& d);
    void ModifyMesh(Mesh& mesh) override;

protected:
    void OnFieldsSet() override;

private:
    Color color{0, 0, 0, 0.5f};
    Vector2 offset{0, -4};
    float width = 0;
};

// A glow or a soft shadow of another graphic, to be placed behind it. It is computed once; `SetDirty` updates it.
class Halo : public Graphic {
public:
    static void Describe(Description<Halo>& d);

protected:
    void Fill(Mesh& mesh) override;

private:
    Ref<Graphic> source;
    float radius = 30;   // how far it reaches
    float strength = 1;  // above 1 the halo is opaque near the source
    std::unique_ptr<Picture> picture;
};

}
