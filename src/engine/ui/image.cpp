/*
 * Turns sprites and pictures into quads. AddSprite widens the rectangle by the sprite's outset and
 * draws one quad, or up to nine if the sprite has borders. Image::Fill first fits the area to the
 * aspect, then adds the sprite and finally cuts off what the fill amount leaves out. Setters mark
 * the graphic dirty, and a new sprite also asks for a new layout.
 */
#include "engine/ui/image.h"

#include <algorithm>

#include "engine/scene_object.h"

namespace quintara::engine {

Vector2 NativeSize(const Sprite& sprite) {
    if (!sprite.picture) return {};
    const Borders& outset = sprite.outset;
    // The outset is a margin of the sprite that is drawn outside of the rectangle, so it does not
    // count: 120 pixels with 10 on either side, at 100 per unit, are 1 unit.
    const Vector2 around{outset.left + outset.right, outset.bottom + outset.top};
    return (sprite.area.Size() - around) / sprite.picture->PixelsPerUnit();
}

namespace {

// How many units a pixel of the borders takes. Where the borders don't fit into the rectangle, all of them shrink
// alike, so that round corners stay round.
float BorderScale(const Sprite& sprite, const Rect& area) {
    const Borders &borders = sprite.borders, &outset = sprite.outset;
    float scale = 1 / sprite.picture->PixelsPerUnit();
    const auto fit = [&](float size, float inside) {
        // Only ever lowers the scale, so the tighter direction wins. At 100 pixels per unit, 100
        // border pixels need 1 unit; in a width of 0.5 the scale falls from 0.01 to 0.005.
        if (inside * scale > size) scale = size / inside;
    };
    // The outset is taken off because that part of the borders lies outside of the rectangle.
    fit(area.width, borders.left + borders.right - outset.left - outset.right);
    fit(area.height, borders.bottom + borders.top - outset.bottom - outset.top);
    return scale;
}

Rect WithOutset(const Sprite& sprite, const Rect& area) {
    const Borders& outset = sprite.outset;
    if (outset == Borders()) return area;
    const Vector2 native = NativeSize(sprite);
    const bool isSliced = sprite.borders != Borders();
    const float perUnit = sprite.picture->PixelsPerUnit();
    // Units per pixel. A sliced sprite uses the scale of its borders, others are stretched with
    // the rectangle: a native width of 1 drawn 2 wide at 100 pixels per unit gives 0.02, so an
    // outset of 10 pixels adds 0.2 on its side.
    const float x = isSliced ? BorderScale(sprite, area) : area.width / native.x / perUnit;
    const float y = isSliced ? x : area.height / native.y / perUnit;
    return {area.x - outset.left * x, area.y - outset.bottom * y, area.width + (outset.left + outset.right) * x,
            area.height + (outset.bottom + outset.top) * y};
}

}

void AddSprite(Mesh& mesh, const Sprite& sprite, const Rect& inner, Color color) {
    // Starts at the current number of indices, so it must come before the quads. This way several
    // sprites can share a mesh.
    if (sprite.picture) mesh.runs.push_back({static_cast<int>(mesh.indices.size()), sprite.picture.get()});
    const Rect area = WithOutset(sprite, inner);
    const Rect uv = sprite.Uv();
    const Borders& borders = sprite.borders;
    if (!sprite.picture || borders == Borders()) {
        mesh.AddQuad(area, color, uv);
        return;
    }
    // Four lines each way: the edges and the borders between them.
    const auto cut = [](float low, float size, float first, float last, float scale, float(&lines)[4]) {
        // From 0 with size 3, borders of 10 and 20 pixels and a scale of 0.01, the lines are 0,
        // 0.1, 2.8 and 3.
        lines[0] = low;
        lines[1] = low + first * scale;
        lines[2] = low + size - last * scale;
        lines[3] = low + size;
    };
    // Measured on the inner rectangle, as the outset is already accounted for there.
    const float scale = BorderScale(sprite, inner);
    float x[4], y[4], u[4], v[4];
    cut(area.x, area.width, borders.left, borders.right, scale, x);
    cut(area.y, area.height, borders.bottom, borders.top, scale, y);
    // The same borders in the picture, where the scale is texture width per pixel of the sprite.
    cut(uv.x, uv.width, borders.left, borders.right, uv.width / sprite.area.width, u);
    cut(uv.y, uv.height, borders.bottom, borders.top, uv.height / sprite.area.height, v);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const Rect part{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            // A missing border or a middle without room gives an empty cell. With only left and
            // right borders, three quads remain.
            if (part.width <= 0 || part.height <= 0) continue;
            mesh.AddQuad(part, color, {u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]});
        }
    }
}

namespace {

Mesh CutOff(const Mesh& whole, const Rect& area, EFillKind kind, float amount) {
    Mesh rest;
    const auto keep = [&](const Outline& outline) { AddClipped(rest, whole, outline); };
    const float width = area.width * amount, height = area.height * amount;
    const Vector2 high = area.Max(), center = area.Center();
    switch (kind) {
        case EFillKind::Whole:
            return whole;
        case EFillKind::FromLeft:
            keep(RoundedOutline({area.x, area.y, width, area.height}, 0));
            break;
        case EFillKind::FromRight:
            keep(RoundedOutline({high.x - width, area.y, width, area.height}, 0));
            break;
        case EFillKind::FromBottom:
            keep(RoundedOutline({area.x, area.y, area.width, height}, 0));
            break;
        case EFillKind::FromTop:
            keep(RoundedOutline({area.x, high.y - height, area.width, height}, 0));
            break;
        case EFillKind::Clockwise:
        case EFillKind::Counterclockwise:
            // Long enough for a quarter-turn triangle to cover its part of the rectangle up to the
            // corners. The sign mirrors only x, which reverses the direction.
            const float reach = (area.width + area.height) * (kind == EFillKind::Clockwise ? 1 : -1);
            const auto at = [&](float turn) {
                // Turn 0 points up; 0.25 points right when clockwise and left otherwise.
                return center + Vector2{std::sin(turn * 2 * pi) * reach, std::cos(turn * 2 * pi) * std::abs(reach)};
            };
            // Quarter turns keep each piece a proper triangle. An amount of 0.6 gives pieces up to
            // 0.25, 0.5 and 0.6, and an amount of 0 gives none.
            for (float from = 0; from < amount; from += 0.25f) {
                keep({center, at(from), at(std::min(from + 0.25f, amount))});
            }
            break;
    }
    return rest;
}

}

void Image::Describe(Description<Image>& d) {
    d.Base<Graphic>().Fields<&Image::sprite, &Image::fillKind, &Image::fillAmount, &Image::preservesAspect>();
}

void Image::SetSprite(Sprite value) {
    // Outdates a load that is still under way, so it can't replace this sprite later.
    ++request;
    sprite = std::move(value);
    SetDirty();
    // The layout size depends on the sprite's native size and borders.
    MarkForRebuild(Object());
}

void Image::LoadSprite(const std::string& path) {
    // Each load takes a new number. If A is requested and then B, A's number no longer matches
    // when it arrives, and A is dropped.
    LoadSpriteLater(path, Bind(this, [this, mine = ++request](const Sprite& loaded) {
                        if (mine == request) SetSprite(loaded);
                    }));
}

void Image::SetFillAmount(float value) {
    value = Clamp01(value);
    // Compared after clamping, so setting 1.2 on a full image changes nothing.
    if (value == fillAmount) return;
    fillAmount = value;
    SetDirty();
}

void Image::SetFillKind(EFillKind value) {
    fillKind = value;
    SetDirty();
}

void Image::SetPreservesAspect(bool value) {
    preservesAspect = value;
    SetDirty();
}

void Image::SetNativeSize() {
    if (sprite.picture) GetTransform().SetSize(NativeSize(sprite));
}

LayoutSize Image::GetLayoutSize(int axis) const {
    if (!sprite.picture || sprite.borders != Borders()) return {};  // can be stretched to any size
    return {0, Along(NativeSize(sprite), axis)};
}

void Image::Fill(Mesh& mesh) {
    Rect area = GetTransform().LocalRect();
    const Vector2 native = NativeSize(sprite);
    // Without a picture the native size is zero, which must not be divided by.
    if (preservesAspect && native.x > 0 && native.y > 0) {
        // The smaller factor fits both ways: a native 2 x 1 in a 4 x 4 rectangle becomes 4 x 2,
        // centered.
        const Vector2 size = native * std::min(area.width / native.x, area.height / native.y);
        const Vector2 low = area.Center() - size / 2;
        area = {low.x, low.y, size.x, size.y};
    }
    AddSprite(mesh, sprite, area, GetColor());
    // Uses the fitted area, so the amount is a share of the visible image and not of the whole
    // rectangle.
    if (fillAmount < 1) mesh = CutOff(mesh, area, fillKind, fillAmount);
}

void RawImage::Describe(Description<RawImage>& d) { d.Base<Graphic>().Fields<&RawImage::picture, &RawImage::part>(); }

void RawImage::SetPicture(std::shared_ptr<const Picture> value) {
    picture = std::move(value);
    SetDirty();
}

void RawImage::SetPart(const Rect& value) {
    part = value;
    SetDirty();
}

void RawImage::Fill(Mesh& mesh) {
    if (picture) mesh.runs.push_back({0, picture.get()});
    // The part is given in fractions of the picture, like a sprite's texture rectangle.
    mesh.AddQuad(GetTransform().LocalRect(), GetColor(), part);
}

}
