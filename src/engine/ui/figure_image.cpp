/*
 * Builds the triangles of a posed figure from one picture. FigureImage remembers the figure's
 * version at each fill and is outdated as soon as that differs. AddFigure lays out the parts one
 * after another, moving their corners with the bones.
 */
#include "engine/ui/figure_image.h"

#include "engine/scene_object.h"
#include "engine/ui/sprites.h"

namespace quintara::engine {

void FigureImage::Describe(Description<FigureImage>& d) { d.Base<Graphic>().Fields<&FigureImage::picture>(); }

void FigureImage::SetPicture(std::shared_ptr<const Picture> value) {
    picture = std::move(value);
    SetDirty();
}

bool FigureImage::IsOutdated() {
    const auto* const figure = Object().Get<Figure>();
    return figure && figure->Version() != filledVersion;
}

void FigureImage::Fill(Mesh& mesh) {
    const auto* const figure = Object().Get<Figure>();
    if (!picture || !figure || !figure->GetSkeleton()) return;
    filledVersion = figure->Version();
    AddFigure(mesh, *figure, *picture, GetColor());
}

void AddFigure(Mesh& mesh, const Figure& figure, const Picture& picture, Color tint) {
    // The run starts at index 0, so the mesh must be empty. It keeps a plain pointer, so the
    // picture must outlive the mesh.
    mesh.runs.push_back({0, &picture});
    const Skeleton& skeleton = *figure.GetSkeleton();
    const float scale = picture.PixelsPerUnit();
    // From units to fractions of the picture: at 100 pixels per unit and a width of 400, one unit
    // is 0.25.
    const Vector2 toUv{scale / static_cast<float>(picture.Width()), scale / static_cast<float>(picture.Height())};

    for (std::size_t i = 0; i < skeleton.Parts().size(); ++i) {
        const Skeleton::Part& part = skeleton.Parts()[i];
        const Color color = tint * Color{1, 1, 1, skeleton.AlphaOf(figure.GetPose(), i)};
        if (color.a <= 0) continue;
        const bool bends = part.boneIndex >= 0 && part.tipIndex >= 0;
        const Vector2 start = bends ? skeleton.Bones()[part.boneIndex].position : Vector2();
        const Vector2 way = bends ? skeleton.Bones()[part.tipIndex].position - start : Vector2();
        const auto corner = [&](float x, float y) {
            const Vector2 inside = part.area.Size() * Vector2{x, y}, point = part.position + inside;
            Vector2 place = figure.Carry(part.boneIndex, point);
            if (bends) {
                // How far the point lies along the way from bone to tip. Clamping lets points
                // before the bone follow the bone alone, and points past the tip the tip alone.
                const float fraction = Clamp01(Dot(point - start, way) / Dot(way, way));
                // Smooths the change between the two: 0.25 becomes about 0.16, while 0, 0.5 and 1
                // stay.
                place = Lerp(place, figure.Carry(part.tipIndex, point), fraction * fraction * (3 - 2 * fraction));
            }
            return Vertex{place, color, (part.area.Min() + inside) * toUv};
        };
        // A bending part needs vertices in between to look curved. Each row begins at the height
        // where the last one ended, so no gaps open.
        const int rows = bends ? 8 : 1;
        for (int row = 0; row < rows; ++row) {
            const float low = static_cast<float>(row) / static_cast<float>(rows);
            const float high = static_cast<float>(row + 1) / static_cast<float>(rows);
            mesh.AddQuad({corner(0, low), corner(0, high), corner(1, high), corner(1, low)});
        }
    }
}

}
