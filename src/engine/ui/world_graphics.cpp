#include "engine/ui/world_graphics.h"

#include "engine/animation/figure.h"
#include "engine/particles/particle_system.h"
#include "engine/scene_object.h"
#include "engine/ui/figure_image.h"
#include "engine/ui/image.h"

namespace quintara::engine {

void SpriteRenderer::Describe(Description<SpriteRenderer>& d) {
    d.Base<WorldGraphic>().Fields<&SpriteRenderer::sprite, &SpriteRenderer::drawSize>();
}

void SpriteRenderer::SetSprite(Sprite value) {
    sprite = std::move(value);
    SetDirty();
}

Vector2 SpriteRenderer::DrawSize() const { return drawSize == Vector2() ? NativeSize(sprite) : drawSize; }

void SpriteRenderer::SetDrawSize(Vector2 value) {
    drawSize = value;
    SetDirty();
}

Rect SpriteRenderer::Area() const {
    const Vector2 size = DrawSize();
    return {-sprite.pivot.x * size.x, -sprite.pivot.y * size.y, size.x, size.y};
}

void SpriteRenderer::Fill(Mesh& mesh) {
    if (sprite.picture) AddSprite(mesh, sprite, Area(), GetColor());
}

void ParticleRenderer::Describe(Description<ParticleRenderer>& d) {
    d.Base<WorldGraphic>().Fields<&ParticleRenderer::sprite>();
}

void ParticleRenderer::SetSprite(Sprite value) {
    sprite = std::move(value);
    SetDirty();
}

bool ParticleRenderer::IsOutdated() {
    const auto* const system = Object().Get<ParticleSystem>();
    return !isEmpty || (system && !system->Particles().empty());
}

void ParticleRenderer::Fill(Mesh& mesh) {
    const auto* const system = Object().Get<ParticleSystem>();
    isEmpty = !system || system->Particles().empty();
    if (isEmpty) return;
    if (sprite.picture) mesh.runs.push_back({0, sprite.picture.get()});
    const Matrix toLocal = system->IsLocal() ? Matrix() : GetTransform().WorldToLocal();
    const Rect uv = sprite.Uv();
    const Vector2 low = uv.Min(), high = uv.Max();
    for (const Particle& particle : system->Particles()) {
        const float angle = particle.rotation * pi / 180, half = system->SizeOf(particle) / 2;
        const Vector3 right = Vector3(std::cos(angle), std::sin(angle)) * half, up{-right.y, right.x};
        const Color color = GetColor() * system->ColorOf(particle);
        const auto corner = [&](Vector3 place) {
            return static_cast<Vector2>(toLocal.Point(particle.position + place));
        };
        mesh.AddQuad({{corner(-right - up), color, low},
                      {corner(up - right), color, {low.x, high.y}},
                      {corner(right + up), color, high},
                      {corner(right - up), color, {high.x, low.y}}});
    }
}

void FigureRenderer::Describe(Description<FigureRenderer>& d) {
    d.Base<WorldGraphic>().Fields<&FigureRenderer::picture>();
}

void FigureRenderer::SetPicture(std::shared_ptr<const Picture> value) {
    picture = std::move(value);
    SetDirty();
}

bool FigureRenderer::IsOutdated() {
    const auto* const figure = Object().Get<Figure>();
    return figure && figure->Version() != filledVersion;
}

void FigureRenderer::Fill(Mesh& mesh) {
    const auto* const figure = Object().Get<Figure>();
    if (!picture || !figure || !figure->GetSkeleton()) return;
    filledVersion = figure->Version();
    AddFigure(mesh, *figure, *picture, GetColor());
}

void MeshFilter::Describe(Description<MeshFilter>& d) { d.Base<Component>(); }
void MeshRenderer::Describe(Description<MeshRenderer>& d) { d.Base<WorldGraphic>(); }

std::shared_ptr<SharedMesh> MeshRenderer::Current() const {
    const auto* const filter = Object().Get<MeshFilter>();
    return filter ? filter->GetMesh() : nullptr;
}

bool MeshRenderer::IsOutdated() {
    const auto current = Current();
    return current != filled || (current && current->version != filledVersion);
}

void MeshRenderer::Fill(Mesh& mesh) {
    filled = Current();
    if (!filled) return;
    filledVersion = filled->version;
    mesh = filled->mesh;
    if (mesh.runs.empty() && GetMaterial().picture) mesh.runs.push_back({0, GetMaterial().picture.get()});
    for (Vertex& vertex : mesh.vertices) vertex.color = vertex.color * GetColor();
}

}
