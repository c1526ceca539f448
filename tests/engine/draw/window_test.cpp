/*
 * Checks how SDL events become the window's own pointer and pause events. The helpers push made-up
 * events into SDL's queue, and TakeEvents then translates them in their order. Nothing is
 * translated until then, so a test can push several events and look at the combined result. SDL's
 * dummy video driver makes this possible without a screen.
 */
#include "engine/draw/window.h"

#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include "engine/text.h"

namespace quintara::engine {
namespace {

class WindowTest : public testing::Test {
protected:
    // The hint must be set before the window is created, because SDL chooses its driver when video
    // starts. Taking the events once drops those caused by opening the window.
    WindowTest() {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
        window = std::make_unique<Window>("Test", 200, 400);
        window->TakeEvents();
    }

    void Mouse(Uint32 type, int x, int y, Uint8 button = SDL_BUTTON_LEFT) {
        SDL_Event event{};
        event.type = type;
        if (type == SDL_MOUSEMOTION) {
            event.motion.x = x;
            event.motion.y = y;
        } else {
            event.button.button = button;
            event.button.x = x;
            event.button.y = y;
        }
        SDL_PushEvent(&event);
    }
    // SDL gives finger positions as fractions of the window, from 0 to 1, while mouse positions
    // are in pixels. Both count from the top.
    void Finger(Uint32 type, SDL_FingerID finger, float x, float y) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = finger;
        event.tfinger.x = x;
        event.tfinger.y = y;
        SDL_PushEvent(&event);
    }
    void Happen(SDL_WindowEventID what) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = what;
        SDL_PushEvent(&event);
    }

    // "0 down 10 390" and so on, other events left out.
    std::vector<std::string> Pointers() {
        std::vector<std::string> texts;
        for (const WindowEvent& event : window->TakeEvents()) {
            if (const auto* pointer = std::get_if<PointerEvent>(&event)) {
                texts.push_back(Format("{0} {1} {2:0} {3:0}", pointer->id, pointer->phase, pointer->position.x,
                                       pointer->position.y));
            }
        }
        return texts;
    }

    // A pointer, so that the constructor can set the hint before it creates the window.
    std::unique_ptr<Window> window;
};

TEST_F(WindowTest, NumbersPointersFromZeroAndCountsFromTheLowerLeft) {
    Mouse(SDL_MOUSEMOTION, 10, 0);
    Mouse(SDL_MOUSEBUTTONDOWN, 10, 399);
    Mouse(SDL_MOUSEBUTTONDOWN, 10, 399, SDL_BUTTON_RIGHT);
    Mouse(SDL_MOUSEBUTTONUP, 10, 399);
    // The y axis is turned round: in a window 400 high, row 0 becomes 400 and row 399 becomes 1.
    // The right button produces no pointer event.
    EXPECT_THAT(Pointers(), testing::ElementsAre("0 Move 11 400", "0 Down 11 1", "0 Up 11 1"));

    Finger(SDL_FINGERDOWN, 700, 0.5f, 0.25f);
    Finger(SDL_FINGERDOWN, 900, 0, 1);
    Finger(SDL_FINGERUP, 700, 0.5f, 0.5f);
    Finger(SDL_FINGERDOWN, 800, 1, 1);
    Finger(SDL_FINGERMOTION, 900, 0, 0);
    // Finger 700 frees number 0 when it is lifted, so finger 800 gets it, while finger 900 keeps
    // 1. The first position is 0.5 * 200 = 100 and 400 - 0.25 * 400 = 300.
    EXPECT_THAT(Pointers(),
                testing::ElementsAre("0 Down 100 300", "1 Down 0 0", "0 Up 100 200", "0 Down 200 0", "1 Move 0 400"));
}

TEST_F(WindowTest, CancelsWhatIsDownWhenTheFocusGoes) {
    Finger(SDL_FINGERDOWN, 5, 0.5f, 0.5f);
    Happen(SDL_WINDOWEVENT_FOCUS_LOST);
    Finger(SDL_FINGERMOTION, 5, 0, 0);
    Finger(SDL_FINGERUP, 5, 0, 0);
    // The cancellation carries the last known position. The finger is then forgotten, so its later
    // motion and lifting yield nothing.
    EXPECT_THAT(Pointers(), testing::ElementsAre("0 Down 100 200", "0 Cancel 100 200"));
}

TEST_F(WindowTest, IsInTheBackgroundOnlyWhileItIsMinimized) {
    // The window is shared by the calls below, so each sequence ends with a window that is no
    // longer minimized.
    const auto pausesAfter = [&](std::vector<SDL_WindowEventID> changes) {
        for (const auto change : changes) Happen(change);
        std::vector<bool> pauses;
        for (const WindowEvent& event : window->TakeEvents()) {
            if (const auto* pause = std::get_if<PauseEvent>(&event)) pauses.push_back(pause->isPaused);
        }
        return pauses;
    };
    EXPECT_THAT(pausesAfter({SDL_WINDOWEVENT_MAXIMIZED, SDL_WINDOWEVENT_RESTORED}), testing::IsEmpty());
    EXPECT_THAT(pausesAfter({SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}), testing::ElementsAre(true, false));
    EXPECT_THAT(pausesAfter({SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MAXIMIZED}), testing::ElementsAre(true, false));
}

TEST_F(WindowTest, ShowsFramesWithoutAGraphicsCard) {
    Painter& painter = window->GetPainter();
    painter.Begin(window->Width(), window->Height(), {1, 0, 0, 1});
    painter.End();
    EXPECT_EQ(painter.Pixels().At(0, 0), (Pixel{255, 0, 0, 255}));
}

}
}
