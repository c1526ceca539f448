/*
 * Changes how graphics look by rewriting or adding triangles. The sheen and the shadow receive a
 * finished mesh in `ModifyMesh` and replace its contents: one cuts it into strips and tints the
 * vertices, the other puts coloured copies before the original. The halo makes its own mesh in
 * `Fill`, by painting another graphic into a bitmap, blurring the alpha and showing the result on
 * one quad.
 */
#include "engine/ui/light.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/painter.h"
#include "engine/scene_object.h"

namespace quintara::engine {

void Sheen::Describe(Description<Sheen>& d) {
    d.Base<Component>()
        .Fields<&Sheen::top, &Sheen::bottom, &Sheen::light, &Sheen::place, &Sheen::width, &Sheen::slant>();
}

void Sheen::OnFieldsSet() {
    if (auto* const graphic = Object().Get<Graphic>()) graphic->SetDirty();
}

void Sheen::ModifyMesh(Mesh& mesh) {
    const Rect bounds = BoundsOf(mesh.vertices);
    if (bounds.width <= 0 || bounds.height <= 0) return;
    const float lean = slant * bounds.height, reach = width * bounds.width / 2;
    const float middle = bounds.x + place * bounds.width;
    // Slides a point along the slant to mid height, so that its x alone tells where it lies across
    // the band. With a lean of 20, a point on the top edge moves 10 to the left, one on the bottom
    // edge 10 to the right.
    const auto across = [&](Vector2 point) { return point.x - lean * ((point.y - bounds.y) / bounds.height - 0.5f); };

    if (middle + reach > bounds.x - lean && middle - reach < bounds.Max().x + lean) {
        // Cuts the mesh into strips, so that the light can change linearly within each.
        constexpr int count = 8;
        const Mesh whole = std::move(mesh);
        mesh = {};
        const auto strip = [&](float from, float to) {
            // The strip sticks out by 1 at both ends. `half` grows in proportion, so that the
            // sides keep the slope that `across` assumes.
            const float low = bounds.y - 1, high = bounds.Max().y + 1, half = lean / 2 * (high - low) / bounds.height;
            AddClipped(mesh, whole, {{from - half, low}, {to - half, low}, {to + half, high}, {from + half, high}});
        };
        const float far = bounds.width + std::abs(lean) + 2 * reach;
        strip(middle - far, middle - reach);
        for (int i = 0; i < count; ++i) {
            strip(middle + reach * (2.0f * i / count - 1), middle + reach * (2.0f * (i + 1) / count - 1));
        }
        strip(middle + reach, middle + far);
    }
    for (Vertex& vertex : mesh.vertices) {
        const float distance = std::abs(across(vertex.position) - middle) / reach;
        const float share = distance < 1 ? 0.5f + 0.5f * std::cos(distance * pi) : 0;
        const Color shade = Lerp(bottom, top, (vertex.position.y - bounds.y) / bounds.height);
        // The light takes over the alpha of the shaded vertex, and its own alpha only sets how
        // strongly it covers.
        vertex.color = Lerp(vertex.color * shade, light.WithAlpha(vertex.color.a * shade.a), share * light.a);
    }
}

void Shadow::Describe(Description<Shadow>& d) {
    d.Base<Component>().Fields<&Shadow::color, &Shadow::offset, &Shadow::width>();
}

void Shadow::OnFieldsSet() {
    if (auto* const graphic = Object().Get<Graphic>()) graphic->SetDirty();
}

void Shadow::ModifyMesh(Mesh& mesh) {
    if (color.a <= 0) return;
    // Emptied first, because the copies must come before the original triangles: what is drawn
    // later lies on top.
    const Mesh shape = std::exchange(mesh, {});
    const auto add = [&](Vector2 way, const Color* newColor) {
        // Taken before anything is appended, to shift this copy past the earlier ones: after one
        // copy with 4 vertices, index 2 becomes 6.
        const int firstVertex = static_cast<int>(mesh.vertices.size()),
                  firstIndex = static_cast<int>(mesh.indices.size());
        for (const auto& run : shape.runs) mesh.runs.push_back({firstIndex + run.firstIndex, run.picture});
        for (const int index : shape.indices) mesh.indices.push_back(firstVertex + index);
        for (const Vertex& vertex : shape.vertices) {
            const Color own = newColor ? newColor->WithAlpha(newColor->a * vertex.color.a) : vertex.color;
            mesh.vertices.push_back({vertex.position + way, own, vertex.uv});
        }
    };
    constexpr int directions = 8;
    for (int i = 0; i < directions && width > 0; ++i) {
        const float angle = 2 * pi * i / directions;
        add(offset + Vector2{std::cos(angle), std::sin(angle)} * width, &color);
    }
    if (width <= 0) add(offset, &color);
    add({}, nullptr);
}

void Halo::Describe(Description<Halo>& d) { d.Base<Graphic>().Fields<&Halo::source, &Halo::radius, &Halo::strength>(); }

namespace {

// The mean of the pixels around each one, along rows (step 1) or columns.
void Blur(std::vector<float>& values, int lines, int lineStep, int count, int step, int reach) {
    std::vector<float> line(count);
    for (int l = 0; l < lines; ++l) {
        float* const first = values.data() + static_cast<std::ptrdiff_t>(l) * lineStep;
        const auto at = [&](int i) { return i < 0 || i >= count ? 0 : first[static_cast<std::ptrdiff_t>(i) * step]; };
        float sum = 0;
        for (int i = -reach; i <= reach; ++i) sum += at(i);
        for (int i = 0; i < count; ++i) {
            line[i] = sum / (2 * reach + 1);
            // Moves the window on by one instead of summing it again, so the cost does not grow
            // with `reach`. With a reach of 6, going from i = 10 to 11 adds value 17 and drops
            // value 4, which must still be unblurred; hence the separate `line`.
            sum += at(i + reach + 1) - at(i - reach);
        }
        for (int i = 0; i < count; ++i) first[static_cast<std::ptrdiff_t>(i) * step] = line[i];
    }
}

}

void Halo::Fill(Mesh& mesh) {
    if (!source || radius <= 0) return;
    const Matrix toOwn = GetTransform().WorldToLocal() * source->GetTransform().LocalToWorld();
    Mesh shape = source->GetMesh();
    for (Vertex& vertex : shape.vertices) vertex.position = static_cast<Vector2>(toOwn.Point(vertex.position));
    const Rect bounds = BoundsOf(shape.vertices);
    if (bounds.width <= 0 || bounds.height <= 0) return;

    constexpr int reach = 6;  // pixels per blur pass, of which there are three; the picture is scaled to match
    // Three passes of 6 pixels spread the shape by 18, which stand for `radius` units: a radius of
    // 36 gives half a pixel per unit. The other limit keeps the shape within 2048 pixels.
    const float scale = std::min(3 * reach / radius, 2048 / std::max(bounds.width, bounds.height));
    // Holds the spread of 18 pixels and one more. At a scale of 0.5, a shape 100 wide needs 50 + 2
    // * 19 = 88 pixels.
    const int margin = 3 * reach + 1;
    const int width = static_cast<int>(std::ceil(bounds.width * scale)) + 2 * margin;
    const int height = static_cast<int>(std::ceil(bounds.height * scale)) + 2 * margin;
    const Vector2 origin = bounds.Min() - Vector2{margin / scale, margin / scale};
    for (Vertex& vertex : shape.vertices) vertex.position = (vertex.position - origin) * scale;
    Painter painter;
    painter.Begin(width, height, {0, 0, 0, 0});
    Draw(painter, shape.vertices, shape, EBlendMode::Normal);
    painter.End();

    Bitmap pixels = painter.Pixels();
    std::vector<float> alpha(static_cast<std::size_t>(width) * height);
    std::transform(pixels.Row(0), pixels.Row(0) + alpha.size(), alpha.begin(), [](Pixel p) { return p.a; });
    // Each round blurs along the rows, then down the columns, where neighbours are `width` values
    // apart. Repeated means come close to a Gaussian blur.
    for (int round = 0; round < 3; ++round) {
        Blur(alpha, height, width, width, 1, reach);
        Blur(alpha, width, 1, height, width, reach);
    }
    std::transform(alpha.begin(), alpha.end(), pixels.Row(0), [&](float a) {
        const auto value = static_cast<std::uint8_t>(std::min(a * strength, 255.0f));
        return Pixel{value, value, value, value};
    });
    // The halo owns the picture and the run only points to it, so a mesh from an earlier call must
    // not be drawn after this.
    picture = std::make_unique<Picture>(std::move(pixels));
    mesh.runs.push_back({0, picture.get()});
    mesh.AddQuad({origin.x, origin.y, width / scale, height / scale}, GetColor());
}

}
