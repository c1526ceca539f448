#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/stage.h"

namespace quintara::drive {

// What a player sees of the current world and can touch in it, worked out without drawing. It is valid until the next
// frame. Points are in pixels from the lower left corner, as everywhere in the engine.
//
// A pattern names things. It is a whole text, or the name of an object, or the class of a dialog, and "*" stands for
// any characters. "Shop/Buy" is a "Buy" somewhere below a "Shop", and "Buy #2" the second visible one in reading order.
class Sight {
public:
    // Where the thing is, or else a sentence that says what is wrong.
    struct Found {
        std::optional<engine::Vector2> point;
        std::string problem;
    };
    // An object that reacts to a finger, and a point at which a finger reaches it.
    struct Control {
        const engine::SceneObject* object;
        engine::Vector2 point;
        bool takesTaps;  // otherwise it only takes drags
        bool isEnabled;
    };

    Sight();

    Found See(std::string_view pattern) const;
    Found Reach(std::string_view pattern) const;         // for a tap, which has to arrive at one enabled control
    std::vector<Control> Controls() const;               // in reading order
    std::string Places(std::string_view pattern) const;  // of all that can be seen, one on each line
    std::string Describe() const;                        // the scene, the dialogs, the texts and the controls

private:
    using Layer = engine::PlacedGraphic;

    // A label, or an object with all the graphics below it.
    struct Thing {
        const engine::SceneObject* object;
        std::vector<const Layer*> layers;
        std::vector<engine::Vector2> points;  // spread over it, the middle first
    };
    struct Seen {
        Thing thing;
        std::vector<engine::Vector2> points;  // those of the thing's that are visible
    };

    std::vector<Thing> TextsLike(std::string_view pattern) const;
    std::vector<Thing> ObjectsLike(std::string_view pattern) const;
    std::vector<Seen> VisibleOf(std::vector<Thing> things, std::string& problem) const;
    std::vector<Seen> Find(std::string_view pattern, std::string& problem) const;

    std::string WhyUnseen(const Thing& thing, engine::Vector2 point) const;  // empty when it is seen
    std::string WhyUnseen(const Layer& layer, const engine::SceneObject& whole, engine::Vector2 point) const;
    std::string WhyUntappable(const engine::SceneObject& object, engine::Vector2 point) const;
    const engine::SceneObject* HitAt(engine::Vector2 point) const;

    std::vector<Layer> layers;  // from back to front
};

// Scripts and pictures count from the upper left corner. This turns their points into the engine's, and back.
engine::Vector2 Flipped(engine::Vector2 point);

}
