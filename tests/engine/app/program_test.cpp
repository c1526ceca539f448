/*
 * Reads command lines, sets up two games side by side and runs a whole program, with and without a
 * window, up to its last picture. The run is steered by a component in the scene, which sends a
 * key press through the queue of SDL, so the input takes the same way as that of a player.
 */
#include "engine/app/program.h"

#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/component.h"
#include "engine/draw/bitmap.h"
#include "engine/test_assets.h"
#include "engine/test_world.h"
#include "engine/time.h"

namespace quintara::engine {
namespace {

// The list holds only the options, without the name of the program in front.
ProgramOptions Read(std::vector<const char*> arguments) {
    return ReadProgramOptions(static_cast<int>(arguments.size()), arguments.data());
}

TEST(Program, ReadsItsOptions) {
    const auto options = Read({"--headless", "--frames", "120", "--picture", "a.png", "--size", "720x1600"});
    EXPECT_TRUE(options.isHeadless);
    EXPECT_EQ(options.frames, 120);
    EXPECT_EQ(options.picture, "a.png");
    EXPECT_EQ(options.width, 720);
    EXPECT_EQ(options.height, 1600);
    EXPECT_TRUE(options.preferences.empty()) << "a run without a window changes nothing that the player has";
    EXPECT_EQ(Read({"--headless", "--preferences", "p.db"}).preferences, "p.db");
    EXPECT_FALSE(Read({}).preferences.empty());
    EXPECT_EQ(Read({"--notch", "90x0"}).hiddenTop, 90);
    EXPECT_TRUE(Read({"-h"}).isHelpWanted);

    const std::vector<const char*> faults[] = {
        {"--frames"},     {"--frames", "x"},      {"--frames", "-1"}, {"--size", "720"},       {"--size", "x720"},
        {"--size", "9x"}, {"--size", "1x999999"}, {"--frams", "2"},   {"--notch", "1000x920"}, {"--preferences", "."}};
    // The last argument names the case that failed, as the command lines themselves are not
    // printed.
    for (const auto& arguments : faults) EXPECT_THROW(Read(arguments), Error) << arguments.back();
}

TEST(Program, ASecondGameOnAServerNeedsPreferencesOfItsOwn) {
    const ScratchFolder folder;
    ProgramOptions options{.preferences = folder.path / "preferences.db", .server = "client.json"};
    const TestWorld first;
    SetUpDevice(options);
    const TestWorld second;
    // Sharing the preferences is what counts: the second game is refused with the server of the
    // first and with none. Further down a file of its own is enough, although the server is still
    // the same.
    for (const char* const server : {"", "client.json"}) {
        options.server = server;
        EXPECT_THAT([&] { SetUpDevice(options); },
                    testing::ThrowsMessage<Error>(testing::HasSubstr("already running")));
    }
    options.preferences = folder.path / "second" / "preferences.db";
    EXPECT_NO_THROW(SetUpDevice(options));
}

// Presses the escape key in its third frame.
class Escaper : public Component, public IPerFrame {
public:
    static void Describe(Description<Escaper>& d) { d.Base<Component>(); }
    void OnFrame() override {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = SDLK_ESCAPE;
        // SDL copies the event into its queue, so a local variable will do.
        if (++frames == 3) SDL_PushEvent(&event);
    }

private:
    int frames = 0;
};

TEST(Program, PlaysTheFirstSceneUntilItIsToldToEnd) {
    // The dummy driver opens windows without a screen. The hint has to be set before SDL starts
    // its video part.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    const ScratchFolder folder;
    const auto picture = folder.path / "last.png";
    for (const auto& [isHeadless, leavesOnBackKey] : {std::pair(true, false), {false, false}, {false, true}}) {
        TestWorld world;
        auto& application = The<Application>();
        if (leavesOnBackKey) application.OnBackKey.Add([&application] { application.MoveToBackground(); });
        // The scene names this class in its data, so it has to be known before RunProgram loads
        // the scene.
        Classes::Register<Escaper>();
        TestAssets assets;
        assets.Write(
            "scenes/First.json",
            R"({"objects": [{"components": [{"type": "Canvas"}, {"type": "Image", "color": [1, 0, 0]}, {"type": "Escaper"}]}]})");
        ProgramOptions options{.isHeadless = isHeadless, .picture = picture, .width = 30, .height = 60};
        options.frames = 9;
        RunProgram(options, "First");
        // Without a window the key changes nothing and the run lasts its 9 frames. With one, the
        // key from the third frame ends it at a count of 6, also where a handler for the back key
        // moves the program to the background.
        EXPECT_EQ(The<Clock>().FrameCount(), isHeadless ? 9 : 6);
        EXPECT_EQ(Bitmap::Load(picture).At(15, 30), (Pixel{255, 0, 0, 255}));
    }
}

}
}
