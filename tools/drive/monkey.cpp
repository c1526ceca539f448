/*
 * Plays at random to find failures of the game: it taps, drags, types and goes back, with short
 * pauses between. Each step picks an action by chance and a point by ChoosePoint, which prefers
 * the controls that Sight finds on the screen. The last actions are kept as notes, and RunMonkey
 * adds them to the error when a step throws. Choices come from the monkey's own seeded generator,
 * so they do not use up the game's random numbers.
 */
#include "drive/monkey.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "drive/playtest.h"
#include "drive/sight.h"
#include "engine/random.h"
#include "engine/text.h"
#include "engine/ui/input/input.h"

namespace quintara::drive {

using engine::The;
using engine::Vector2;

namespace {

class Monkey {
public:
    Monkey(Playtest& playtest, int seed) : playtest(playtest) { random.Seed(seed); }

    void Step() {
        if (playtest.Current().HasQuit()) {
            Note("restart");
            playtest.Restart();
        }
        // The roll is 0 to 99. Without a text field, 65 of 100 steps tap, 29 drag and 6 go back.
        // With one, 60 type and just 5 tap. While there is a favourite, the steps that would go
        // back drag instead, so that the match is not left.
        const int roll = random.Int(0, 100);
        if (The<engine::Input>().TextField() && roll < 60) {
            Type();
        } else if (roll < 65) {
            Tap();
        } else if (roll < 94 || stepsWithFavourite > 0) {
            Drag();
        } else {
            Note("back");
            playtest.PressKey("Escape");
        }
        // Often 0, so that the next action comes during a transition.
        playtest.Pass(random.Int(0, 4) == 0 ? 0 : random.Float(0, 0.3f));
    }

    std::string LastSteps() const {
        std::string text;
        for (const std::string& note : notes) text += "\n  " + note;
        return text;
    }

private:
    // A flipped point (10.6, 20.2) becomes " 11 20". The leading space lets several points follow
    // each other in a note.
    static std::string Words(Vector2 point) {
        return engine::Format(" {0} {1}", std::lround(Flipped(point).x), std::lround(Flipped(point).y));
    }

    Vector2 PointIn(const engine::Rect& area) {
        const float x = random.Float(0, area.width);
        return area.Min() + Vector2{x, random.Float(0, area.height)};
    }

    // The point is picked in the object's own rectangle and then transformed, so it also lies on
    // controls that are scaled or rotated.
    Vector2 PointOn(const engine::SceneObject& object) {
        const engine::Transform& transform = object.GetTransform();
        return ViewOf(object).ToScreen(transform.LocalToWorld().Point(PointIn(transform.LocalRect())));
    }

    // Returns a point on a random control, and sometimes any point of the screen. For a while it may keep to a control
    // that takes drags, because otherwise it would leave every match after a few seconds.
    Vector2 ChoosePoint() {
        const auto controls = Sight().Controls();
        // The favourite may have been destroyed or hidden since it was chosen, so both are checked
        // before it is used.
        if (stepsWithFavourite > 0 && favourite && favourite->IsActiveInHierarchy()) {
            const bool isCovered = std::ranges::count(controls, favourite.Get(), &Sight::Control::object) == 0;
            // With 100 steps left, a favourite that stays covered is given up after 5.
            stepsWithFavourite -= isCovered ? 20 : 1;  // a tooltip disappears soon, but a popup may stay
            return PointOn(*favourite);
        }
        stepsWithFavourite = 0;
        // One choice in ten ignores the controls, and so does a screen without them, where the
        // index below would have no valid value.
        if (controls.empty() || random.Int(0, 10) == 0) return PointIn(The<engine::Screen>().SafeArea());
        const Sight::Control& control = controls[random.Int(0, std::ssize(controls))];
        // One in 30 choices of a draggable control makes it the favourite for up to 1499 steps,
        // from the next choice on.
        if (control.object->Get<engine::IPointerDrag>() && random.Int(0, 30) == 0) {
            favourite = control.object;
            stepsWithFavourite = random.Int(0, 1500);
        }
        // Half of the touches use the point that Sight found for the control. The others may hit
        // its edge or something that covers it.
        return random.Int(0, 2) == 0 ? control.point : PointOn(*control.object);
    }

    void Tap() {
        const Vector2 point = ChoosePoint();
        const bool isLong = random.Int(0, 20) == 0;
        Note((isLong ? "hold at" : "tap at") + Words(point));
        playtest.Press(point, isLong ? 1 : 0.03);
    }

    void Drag() {
        std::vector<Vector2> way{ChoosePoint()};
        // On a screen 1080 wide, a third of the drags reach up to 756 pixels per leg in each
        // direction, the others up to 216. A drag has one to three legs and may leave the screen.
        const float reach = The<engine::Screen>().Size().x * (random.Int(0, 3) == 0 ? 0.7f : 0.2f);
        for (int legs = random.Int(1, 4); legs > 0; --legs) {
            way.push_back(way.back() + PointIn({-reach, -reach, 2 * reach, 2 * reach}));
        }
        std::string note = "drag";
        for (const Vector2 point : way) note += Words(point);
        Note(note);
        playtest.Drag(way, 0.07, 0);
    }

    void Type() {
        // Texts that input handling may stumble over: a lone space, markup with a placeholder,
        // characters of several bytes, quotes, and a very long word.
        static const std::string texts[] = {"Maren", "7", " ", "<b>{0}", "Äß€🙂", "'; --", std::string(400, 'W')};
        const std::string& text = texts[random.Int(0, std::size(texts))];
        // The note is cut to 20 bytes, so that the long text does not flood the report.
        Note("type " + text.substr(0, 20));
        The<engine::Input>().Add(engine::TextEvent{text});
        playtest.PressKey(random.Int(0, 2) == 0 ? "Return" : "Backspace");
    }

    void Note(std::string note) {
        constexpr std::size_t remembered = 8;
        notes.push_back(std::move(note));
        if (notes.size() > remembered) notes.pop_front();
    }

    Playtest& playtest;
    engine::Random random;
    engine::Ref<const engine::SceneObject> favourite;
    int stepsWithFavourite = 0;
    std::deque<std::string> notes;
};

}

// Steps are counted from 1, and an error is thrown again with the step's number and the latest
// notes, at most 8.
void RunMonkey(Playtest& playtest, int steps, int seed) {
    Monkey monkey(playtest, seed);
    for (int step = 1; step <= steps; ++step) {
        try {
            monkey.Step();
        } catch (const std::exception& error) {
            throw engine::Error(engine::Format("{0}\nThat was the monkey's step {1}. Its last steps:{2}", error.what(),
                                               step, monkey.LastSteps()));
        }
    }
    // The last step may have made the game quit. The restart leaves a running game to the steps
    // that follow in the script.
    if (playtest.Current().HasQuit()) playtest.Restart();
}

}
