#pragma once

#include <optional>
#include <tuple>

#include "engine/component.h"
#include "engine/draw/picture.h"

namespace quintara::match {

// A rotating marker that lies on the ground or faces the player.
class SelectorBase : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<SelectorBase>& d);
    void OnFrame() override;

    bool rotate = true;
    bool isProjector = false;  // faces the player
    float rotateDegreesPerSecond = 15;
    engine::Vector3 baseScale{1, 1, 1};
};

// Applies one look to all parts of a marker whenever it changes. The parts with the names Quad, Quad2 and Particle
// System are also scaled.
class SelectorHelper : public engine::Component, public engine::IPerFrame {
public:
    static void Describe(engine::Description<SelectorHelper>& d);
    void OnFrame() override;

    float scale = 1;
    bool rotate = true;
    float degreesPerSecond = 15;
    engine::Sprite texture;
    engine::Color color;

private:
    using Look = std::tuple<float, bool, float, std::shared_ptr<const engine::Picture>, engine::Color>;

    void Apply() const;
    void SetScale(std::string_view part, engine::Vector3 value) const;

    std::optional<Look> applied;
};

}
