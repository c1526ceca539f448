#pragma once

#include <memory>

#include "engine/ui/graphic.h"

namespace quintara::engine {

// Colours the graphic beside it from top to bottom, with a band of light that an animator can lead across it.
class Sheen : public Component, public IMeshModifier {
public:
    static void Describe(Description<Sheen>& d);
    void ModifyMesh(Mesh& mesh) override;

protected:
    void OnFieldsSet() override;

private:
    Color top, bottom, light;
    float place = -1;     // of the middle of the band: 0 is the left end, 1 the right one
    float width = 0.25f;  // of the band, as a share of the graphic
    float slant = 0.5f;   // how far it leans to the right, as a share of its height
};

// Puts the shape of the graphic beside it behind it, in one colour: a shadow, and with a width also a rim.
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

// A glow or a soft shadow of another graphic, to be put behind it. It is made once; SetDirty makes it anew.
class Halo : public Graphic {
public:
    static void Describe(Description<Halo>& d);

protected:
    void Fill(Mesh& mesh) override;

private:
    Ref<Graphic> source;
    float radius = 30;   // how far it reaches
    float strength = 1;  // above 1 it is full near the source
    std::unique_ptr<Picture> picture;
};

}
