/*
 * Fills an asset folder with one fault of each kind, among them an unknown component, a wrong enum
 * value and a missing picture, and compares the whole list that CheckAssets returns. ElementsAre
 * fixes the number and the order of the messages, so a fault told twice fails the test as much as
 * one left out.
 */
#include "engine/app/check_assets.h"

#include <gmock/gmock.h>

#include "engine/test_assets.h"
#include "engine/test_world.h"

namespace quintara::engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

TEST(CheckAssets, TellsOfEachFaultOnce) {
    TestWorld world;
    TestAssets files;
    files.Write("card.json", R"({"components": [{"type": "Lable"}]})");
    // The scene uses the broken card, but the fault is expected only under card.json.
    files.Write("scenes/Menu.json", R"({"objects": [{"template": "card"}]})");
    files.Write("scenes/Shop.json", R"({"objects": [{"components": [{"type": "Label", "colour": "#FFFFFF"}]}]})");
    files.Write("gold.json", R"({"type": "Material", "blendMode": "Golden"})");
    files.Write("glow.json", R"({"type": "AnimatorGraph", "layers": [{"states": [
        {"name": "Lit", "clip": {"type": "AnimationClip", "curves": {"Lamp:active": true}}}]}]})");
    // The graph names a Lamp, which only an object that uses the graph can lack, so the message
    // names the House.
    files.Write("house.json", R"({"name": "House", "components": [{"type": "Animator", "graph": "glow"}]})");
    files.Write("icon.json", R"({"picture": "lost.png"})");
    files.Write("click.wav", "RIFF");
    files.Write("texts/en.txt", "no JSON");
    // The findings of these functions come last, in the order in which they are passed. Loading
    // gold again adds no second message, and an exception becomes a line of the list.
    const auto faults =
        CheckAssets({[] { return std::vector<std::string>{"a hero without a name"}; },
                     [] { return std::vector{The<Assets>().LoadAny("gold").Path()}; },
                     []() -> std::vector<std::string> { throw DataError("two heroes with one name"); }});
    EXPECT_THAT(faults,
                ElementsAre(HasSubstr("card.json: components[0]: 'Lable'"),
                            HasSubstr("'Golden'; possible are Normal, Additive"), "glow: 'House' has no 'Lamp:active'",
                            HasSubstr("lost.png"), HasSubstr("scenes/Shop.json: objects[0].components[0].colour: "),
                            HasSubstr("click.wav: "), "a hero without a name", "two heroes with one name"));
}

}
}
