#pragma once

#include <memory>
#include <string>

#include "engine/ui/graphic.h"
#include "engine/ui/sprites.h"

namespace quintara::engine {

// A sprite in the world. Its pivot lies at the object's place.
class SpriteRenderer : public WorldGraphic {
public:
    static void Describe(Description<SpriteRenderer>& d);

    const Sprite& GetSprite() const { return sprite; }
    void SetSprite(Sprite value);
    Vector2 DrawSize() const;         // in units
    void SetDrawSize(Vector2 value);  // overrides the size of the sprite

    bool IsHit(Vector2 point) const override { return Area().Contains(point); }

protected:
    void Fill(Mesh& mesh) override;

private:
    Rect Area() const;

    Sprite sprite;
    Vector2 drawSize;  // 0: that of the sprite
};

// Draws the particles of the system beside it.
class ParticleRenderer : public WorldGraphic {
public:
    static void Describe(Description<ParticleRenderer>& d);

    const Sprite& GetSprite() const { return sprite; }
    void SetSprite(Sprite value);

protected:
    void Fill(Mesh& mesh) override;
    bool IsOutdated() override;

private:
    Sprite sprite;
    bool isEmpty = true;
};

// Draws the figure beside it with a picture of all its parts. Another picture is another skin.
class FigureRenderer : public WorldGraphic {
public:
    static void Describe(Description<FigureRenderer>& d);

    const std::shared_ptr<const Picture>& GetPicture() const { return picture; }
    void SetPicture(std::shared_ptr<const Picture> value);

protected:
    void Fill(Mesh& mesh) override;
    bool IsOutdated() override;

private:
    std::shared_ptr<const Picture> picture;
    int filledVersion = 0;
};

// A mesh made in code. Several objects may share it. Increase `version` after each change.
struct SharedMesh {
    std::string name;
    Mesh mesh;
    int version = 0;
};

class MeshFilter : public Component {
public:
    static void Describe(Description<MeshFilter>& d);

    const std::shared_ptr<SharedMesh>& GetMesh() const { return mesh; }
    void SetMesh(std::shared_ptr<SharedMesh> value) { mesh = std::move(value); }

private:
    std::shared_ptr<SharedMesh> mesh;
};

// Draws the mesh of the filter beside it with the picture of its material.
class MeshRenderer : public WorldGraphic {
public:
    static void Describe(Description<MeshRenderer>& d);

protected:
    void Fill(Mesh& mesh) override;
    bool IsOutdated() override;

private:
    std::shared_ptr<SharedMesh> Current() const;

    std::shared_ptr<SharedMesh> filled;
    int filledVersion = 0;
};

}
