#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/stage.h"

namespace quintara::drive {

// Calculates what a player can see and touch in the current world, without drawing it. The result is valid until the
// next frame. Points are in pixels from the lower left corner, as in the engine.
//
// Things are found by a pattern: a whole text, the name of an object, or the class of a dialog. "*" matches any
// characters. "Shop/Buy" finds a "Buy" somewhere below a "Shop", and "Buy #2" the second visible one in reading order.
class Sight {
public:
    // The position of a thing, or the reason why there is none.
    struct Found {
        std::optional<engine::Vector2> point;
        std::string problem;
    };
    // An object that reacts to touches, with a point where it can be touched.
    struct Control {
        const engine::SceneObject* object;
        engine::Vector2 point;
        bool takesTaps;  // false: it only takes drags
        bool isEnabled;
    };

    Sight();

    Found See(std::string_view pattern) const;
    Found Reach(std::string_view pattern) const;         // for a tap, which must reach an enabled control
    std::vector<Control> Controls() const;               // in reading order
    std::string Places(std::string_view pattern) const;  // the position of each visible match, one per line
    std::string Describe() const;                        // the scene, the dialogs, the texts and the controls

private:
    using Layer = engine::PlacedGraphic;

    // Either a label, or an object with all graphics below it.
    struct Thing {
        const engine::SceneObject* object;
        std::vector<const Layer*> layers;
        std::vector<engine::Vector2> points;  // distributed over the thing, the center first
    };
    struct Seen {
        Thing thing;
        std::vector<engine::Vector2> points;  // the visible ones
    };

    std::vector<Thing> TextsLike(std::string_view pattern) const;
    std::vector<Thing> ObjectsLike(std::string_view pattern) const;
    std::vector<Seen> VisibleOf(std::vector<Thing> things, std::string& problem) const;
    std::vector<Seen> Find(std::string_view pattern, std::string& problem) const;

    std::string WhyUnseen(const Thing& thing, engine::Vector2 point) const;  // empty if it is visible
    std::string WhyUnseen(const Layer& layer, const engine::SceneObject& whole, engine::Vector2 point) const;
    std::string WhyUntappable(const engine::SceneObject& object, engine::Vector2 point) const;
    const engine::SceneObject* HitAt(engine::Vector2 point) const;

    std::vector<Layer> layers;  // from back to front
};

// Converts between the coordinates of scripts and pictures, which start in the upper left corner, and those of the
// engine.
engine::Vector2 Flipped(engine::Vector2 point);

}
