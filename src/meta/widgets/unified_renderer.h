#pragma once

#include "engine/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/world_graphics.h"

namespace quintara::meta {

// Sets the sprite, colour and material of an icon, whether it is an image on a screen or a sprite in the world.
class UnifiedRenderer : public engine::Component {
public:
    static void Describe(engine::Description<UnifiedRenderer>& d) { d.Base<Component>(); }

    virtual const engine::Sprite& GetSprite() const = 0;
    virtual void SetSprite(engine::Sprite sprite) = 0;
    engine::Color GetColor() const { return Target().GetColor(); }
    void SetColor(engine::Color color) { Target().SetColor(color); }
    const engine::Material& GetMaterial() const { return Target().GetMaterial(); }
    void SetMaterial(const engine::Material* material) { Target().SetMaterial(material); }
    void SetDefaultMaterial() { SetMaterial(nullptr); }

protected:
    virtual engine::Graphic& Target() const = 0;
};

// Uses the graphic of class G on the same object.
template<class G> class AUnifiedRenderer : public UnifiedRenderer {
public:
    static void Describe(engine::Description<AUnifiedRenderer>& d) { d.template Base<UnifiedRenderer>(); }

    const engine::Sprite& GetSprite() const override { return Target().GetSprite(); }
    void SetSprite(engine::Sprite sprite) override { Target().SetSprite(std::move(sprite)); }

protected:
    G& Target() const override { return Object().template GetOrAdd<G>(); }
};

class UnifiedImageRenderer : public engine::WithoutFields<UnifiedImageRenderer, AUnifiedRenderer<engine::Image>> {};
class UnifiedSpriteRenderer
    : public engine::WithoutFields<UnifiedSpriteRenderer, AUnifiedRenderer<engine::SpriteRenderer>> {};

}
