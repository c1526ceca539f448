#pragma once

#include "engine/ui/graphic.h"
#include "engine/ui/layout/layout.h"
#include "engine/ui/sprites.h"

namespace quintara::engine {

enum class EFillKind {
    Whole,
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,
    Clockwise,  // around the middle, from the top
    Counterclockwise,
};

// A sprite stretched over the rectangle, or without one a plain area. Borders of the sprite keep their size.
class Image : public Graphic, public ILayoutElement {
public:
    static void Describe(Description<Image>& d);

    const Sprite& GetSprite() const { return sprite; }
    void SetSprite(Sprite value);
    // Loads the sprite in the background, and shows it unless another one was set or requested meanwhile.
    void LoadSprite(const std::string& path);

    // How much of the image is shown, 0 to 1.
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float value);
    void SetFillKind(EFillKind value);

    void SetPreservesAspect(bool value);
    void SetNativeSize();  // gives the rectangle the size of the sprite
    LayoutSize GetLayoutSize(int axis) const override;

protected:
    void Fill(Mesh& mesh) override;

private:
    Sprite sprite;
    EFillKind fillKind = EFillKind::Whole;
    float fillAmount = 1;
    bool preservesAspect = false;
    int request = 0;
};

// A part of a picture stretched over the rectangle.
class RawImage : public Graphic {
public:
    static void Describe(Description<RawImage>& d);

    const std::shared_ptr<const Picture>& GetPicture() const { return picture; }
    void SetPicture(std::shared_ptr<const Picture> value);
    const Rect& Part() const { return part; }  // as a share of the picture
    void SetPart(const Rect& value);

protected:
    void Fill(Mesh& mesh) override;

private:
    std::shared_ptr<const Picture> picture;
    Rect part{0, 0, 1, 1};
};

// Adds a sprite over an area, and its outset around it. Its borders keep their size, or shrink together when the area
// is too small for them.
void AddSprite(Mesh& mesh, const Sprite& sprite, const Rect& area, Color color);
Vector2 NativeSize(const Sprite& sprite);  // in units, without the outset

}
