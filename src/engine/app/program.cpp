/*
 * Turns the command line into options and runs the game from its first scene to its end.
 * RunProgram has two ways of keeping time: without a window and an outside server it steps frames
 * of a fixed length as fast as it can, otherwise it follows the device clock and sleeps between
 * frames. WindowLink passes window events to the game and takes the painter away while the window
 * is hidden. The last frame is run apart from the loop, so that it can be painted into memory and
 * saved as a picture.
 */
#include "engine/app/program.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <optional>
#include <string_view>
#include <thread>
#include <tuple>
#include <utility>

#include "engine/app/memory_pressure.h"
#include "engine/assets.h"
#include "engine/draw/picture.h"
#include "engine/draw/window.h"
#include "engine/frame.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "engine/scenes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/ui/input/input.h"
#include "engine/ui/picture_reader.h"
#include "engine/ui/stage.h"
#include "engine/world.h"

namespace quintara::engine {

// The script "run" extracts this text from the source, so that it can print the help without building the game.
const char* const programHelp = R"(Options:
  --size WxH           size of the window in pixels (1080x1920)
  --headless           no window, and no waiting between frames
  --frames N           quit after so many frames
  --picture FILE.png   save what the last frame shows
  --preferences FILE   where settings are kept (with --headless: nowhere); the account and all else lie beside this
                       file, so two games need two folders
  --server FILE        play on the server that wrote this client.json, not on the one inside the game
  --developer          the server inside the game gives your account all cheats, for good; to take them back, with the
                       TAG in your profile:
                       build/quintara-server --data ~/.local/share/quintara --grant TAG DEFAULT
  --mock-shop          with --developer: purchases and ads without a store and an ad network
  --log                write what happens to the console
  --check-assets       load every file of assets/, tell what is wrong, and quit
  --describe CLASS     print the fields that data can give this class, such as Button, and quit
  --language CODE      that of the device, unless another was chosen in the game: de
  --notch TOPxBOTTOM   with --headless: what the device hides of the screen, in pixels
  --scene NAME         begin with this scene
  --open DIALOG        show only this dialog
  --context JSON       what that dialog is to show
  --autoplay           a bot plays for you
  --matches N          with --autoplay: so many matches, then the game quits (1)
  LINK                 follow this link, which another player has shared
  -h, --help           print this list
)";

namespace {

constexpr double secondsBetweenMemoryChecks = 5;
constexpr int hiddenFrameRate = 10;  // for a minimized game, which draws nothing but keeps its timers running
constexpr std::string_view iconFile = "art/icon.svg";

// The upper limit keeps the sum of two results, such as those of --notch, within a 32-bit int.
int ReadNumber(std::string_view text, std::string_view option, int least = 1) {
    const auto number = ParseNumber<int>(text);
    if (!number || *number < least || *number > 1'000'000'000) {
        throw Error(Format("{0} needs a number of at least {1}, not '{2}'", option, least, text));
    }
    return *number;
}

std::pair<int, int> ReadTwoNumbers(std::string_view text, std::string_view option, int least = 1) {
    // For "1080x1920" the cross is at 4. Without an x it is the length of the text, and the second
    // part becomes empty instead of starting past the end, which substr answers with an exception.
    const auto cross = std::min(text.find('x'), text.size());
    return {ReadNumber(text.substr(0, cross), option, least),
            ReadNumber(text.substr(std::min(cross + 1, text.size())), option, least)};
}

// A relative XDG_DATA_HOME is ignored, as the XDG standard wants it. An empty path means that
// neither variable helps; ReadProgramOptions then sets no default file.
std::filesystem::path DataFolder() {
    const char* const chosen = std::getenv("XDG_DATA_HOME");
    if (chosen && *chosen == '/') return std::filesystem::path(chosen) / "quintara";
    const char* const home = std::getenv("HOME");
    return home && *home ? std::filesystem::path(home) / ".local/share/quintara" : std::filesystem::path();
}

// An exception from a listener ends in the log, so that it stops neither the main loop nor the
// steps that follow in EndProgram.
template<class Signal, class... A> void Tell(Signal& signal, A... arguments) {
    try {
        signal.Dispatch(arguments...);
    } catch (const std::exception& exception) {
        Log::Exception(exception, "Application");
    }
}

void SetPaused(bool isPaused) {
    struct State {
        bool isPaused = false;
    };
    // The exchange stores the new state and returns the old one, so listeners hear of changes
    // only. A game that quits while it is minimized is not paused a second time by EndProgram.
    if (std::exchange(The<State>().isPaused, isPaused) != isPaused) Tell(The<Application>().OnPauseChanged, isPaused);
}

// Passes events from the window to the game, and the game's requests to the window.
class WindowLink {
public:
    WindowLink(int width, int height) : window("Quintara", width, height) {
        const auto& assets = The<Assets>();
        if (assets.HasFile(iconFile)) window.SetIcon(Bitmap::Load(assets.FilePath(iconFile)));
        The<Stage>().SetPainter(&window.GetPainter());
        The<PictureCache>().SetDefersRasterizing(false);
        The<Application>().OpenUrl.Add(Bind<&OpenInBrowser>());
        The<Application>().MoveToBackground.Add([] { The<Application>().Quit(); });
        // Sets the screen to the window's real size and usable area before RunProgram loads the
        // first scene.
        Update();
    }
    // The painter belongs to the window, which is destroyed right after this body, so the stage
    // has to let go of it first.
    ~WindowLink() { The<Stage>().SetPainter(nullptr); }

    void Update() {
        auto& application = The<Application>();
        for (const WindowEvent& event : window.TakeEvents()) {
            if (std::holds_alternative<QuitEvent>(event)) application.Quit();
            if (std::holds_alternative<ResizeEvent>(event)) The<Stage>().Redraw();
            if (const auto* focus = std::get_if<FocusEvent>(&event)) Tell(application.OnFocusChanged, focus->hasFocus);
            if (const auto* pause = std::get_if<PauseEvent>(&event)) {
                isHidden = pause->isPaused;
                The<Stage>().SetPainter(isHidden ? nullptr : &window.GetPainter());
                SetPaused(isHidden);
                The<Preferences>().Save();  // the device may kill a game in the background without notice
            }
            The<Input>().Add(event);
        }
        window.SetMaySleep(application.MaySleep());
        const Vector2 size{static_cast<float>(window.Width()), static_cast<float>(window.Height())};
        The<Screen>().Set(size, window.DotsPerInch(), window.SafeArea());

        const auto wanted = The<Input>().TextArea();
        // Compared with the area of the last update, so that text input is not started anew each
        // frame. An area that has moved counts as a change and starts it again there.
        if (wanted == textArea) return;
        textArea = wanted;
        wanted ? window.StartTextInput(*wanted) : window.StopTextInput();
    }

    int FrameRate() const { return isHidden ? hiddenFrameRate : The<Application>().TargetFrameRate(); }

private:
    Window window;
    bool isHidden = false;
    std::optional<Rect> textArea;
};

// Most displays limit the frame rate by themselves (vsync). This limits it for those that do not, or that are faster.
void WaitForFrame(double began, int frameRate) {
    // At 60 frames a second a frame lasts 16.7 ms; if 5 ms are used up, the thread sleeps for
    // 10.7. The last millisecond is left over because sleep_for may take longer than asked. A rate
    // of 0 counts as 1, which avoids a division by zero.
    const double length = 1.0 / std::max(frameRate, 1);
    const double left = length - (The<Clock>().SecondsSinceStart() - began);
    if (left > 0.001) std::this_thread::sleep_for(std::chrono::duration<double>(left - 0.001));
}

// The field that an option sets; null for an option that is not in the table.
template<class T, std::size_t count>
T ProgramOptions::*FieldOf(const std::pair<std::string_view, T ProgramOptions::*> (&table)[count],
                           std::string_view option) {
    const auto* const found = std::ranges::find(table, option, [](const auto& each) { return each.first; });
    return found == std::end(table) ? nullptr : found->second;
}

}

ProgramOptions ReadProgramOptions(int count, const char* const* arguments) {
    using O = ProgramOptions;
    static constexpr std::pair<std::string_view, bool O::*> switches[] = {
        {"--headless", &O::isHeadless},    {"--log", &O::doesLog},
        {"--autoplay", &O::isAutoplaying}, {"--check-assets", &O::doesCheckAssets},
        {"--developer", &O::isDeveloper},  {"--help", &O::isHelpWanted},
        {"-h", &O::isHelpWanted},          {"--mock-shop", &O::isShopMocked},
    };
    static constexpr std::pair<std::string_view, std::string O::*> texts[] = {
        {"--language", &O::language},
        {"--scene", &O::scene},
        {"--open", &O::dialog},
        {"--context", &O::dialogContext},
        {"--describe", &O::describedClass},
    };
    ProgramOptions options;
    bool hasPreferences = false;
    for (int i = 0; i < count; ++i) {
        const std::string_view option = arguments[i];
        // Moves `i` on to the value, so that the loop does not read it as an option. Each branch
        // may call it only once: for "--frames 5", `i` ends at the 5.
        const auto value = [&]() -> std::string_view {
            if (++i == count) throw Error(std::string(option) + " needs a value");
            return arguments[i];
        };
        if (const auto field = FieldOf(switches, option)) {
            options.*field = true;
        } else if (const auto text = FieldOf(texts, option)) {
            options.*text = value();
        } else if (option == "--frames") {
            options.frames = ReadNumber(value(), option);
        } else if (option == "--picture") {
            options.picture = value();
        } else if (option == "--preferences") {
            options.preferences = value();
            if (!options.preferences.empty()) Preferences::CheckFile(options.preferences);
            // Remembers that the option was given even with an empty value, which would otherwise
            // be replaced with the default file below.
            hasPreferences = true;
        } else if (option == "--server") {
            options.server = value();
            if (options.server.empty()) throw Error("--server needs a file");
        } else if (option == "--matches") {
            options.matches = ReadNumber(value(), option);
        } else if (option == "--notch") {
            std::tie(options.hiddenTop, options.hiddenBottom) = ReadTwoNumbers(value(), option, 0);
        } else if (option == "--size") {
            std::tie(options.width, options.height) = ReadTwoNumbers(value(), option);
            if (std::max(options.width, options.height) > 16384) throw Error("--size is too large");
        } else if (option.find("://") != option.npos) {
            options.link = option;
        } else {
            throw Error("There is no option '" + std::string(option) + "'");
        }
    }
    // Checked after the loop because the options may stand in any order, with --notch before
    // --size. A height of 1920 allows 1000x919 but not 1000x920.
    if (options.hiddenTop + options.hiddenBottom >= options.height) throw Error("--notch hides the whole screen");
    if (options.isDeveloper && !options.server.empty()) {
        throw Error("--developer is for the server inside the game; on another one use quintara-server --grant");
    }
    const auto folder = DataFolder();
    if (!hasPreferences && !options.isHeadless && !folder.empty()) options.preferences = folder / "preferences.db";
    return options;
}

void SetUpDevice(const ProgramOptions& options) {
    const float width = options.width, height = options.height;
    const float hidden = options.hiddenTop + options.hiddenBottom;
    // The usable area is counted from the bottom: 1080x1920 with a notch of 100x40 gives {0, 40,
    // 1080, 1780}. A window replaces these values with its own as soon as it is made.
    The<Screen>().Set({width, height}, The<Screen>().DotsPerInch(),
                      {0, static_cast<float>(options.hiddenBottom), width, height - hidden});
    // LC_ALL outranks LANG and the other LC_ variables, so the option wins over what the
    // environment has set.
    if (!options.language.empty()) setenv("LC_ALL", options.language.c_str(), true);
    if (options.preferences.empty()) return;
    // Another server knows the player only by these preferences: it would make a new account for a game that cannot
    // read them, and end the match of a first game for a second one. The server inside the game locks its own data.
    auto& preferences = The<Preferences>();
    options.server.empty() ? preferences.Open(options.preferences) : preferences.OpenAlone(options.preferences);
    // Made absolute first, since a bare file name has no parent folder.
    The<Application>().SetDataFolder(std::filesystem::absolute(options.preferences).parent_path());
}

void RunHeadlessFrame() {
    RunFrame(headlessFrameTime);
    // Frames follow each other without a pause here, so pictures that are still being read have to
    // be waited for.
    The<PictureReader>().WaitForAll();
    The<Preferences>().Update();
}

// Pauses the game first: listeners save their data then, as on a phone, which pauses a game before it ends it.
void EndProgram() {
    SetPaused(true);
    Tell(The<Application>().OnQuit);
    The<Preferences>().Save();
}

void RunProgram(const ProgramOptions& options, const std::string& firstScene) {
    auto& clock = The<Clock>();
    SetUpDevice(options);
    std::optional<WindowLink> window;
    if (!options.isHeadless) window.emplace(options.width, options.height);
    const bool isRealTime = window || !options.server.empty();  // another process needs real time to answer
    if (isRealTime) clock.FollowDevice();
    The<SceneSystem>().Load(options.scene.empty() ? firstScene : options.scene);

    // Taken after the scene is loaded, so that the first frame does not count the loading time.
    // The first memory check is due at once.
    double last = clock.SecondsSinceStart(), nextMemoryCheck = last;
    // Runs one frame fewer than --frames says, since the last one follows below: with 1 the loop
    // is skipped, with 0 it goes on until the game quits.
    for (int frame = 1; !The<Application>().IsQuitting() && (options.frames == 0 || frame < options.frames); ++frame) {
        if (!isRealTime) {
            RunHeadlessFrame();
            continue;
        }
        const double now = clock.SecondsSinceStart();
        if (window) window->Update();
        if (now >= nextMemoryCheck) {
            nextMemoryCheck = now + secondsBetweenMemoryChecks;
            if (IsMemoryShort()) Tell(The<Application>().OnLowMemory);
        }
        // The exchange keeps the time of this frame for the next one. A gap of 3 seconds reaches
        // the game as 0.25.
        RunFrame(std::min(now - std::exchange(last, now), 0.25));  // after a long pause the game continues where it was
        WaitForFrame(now, window ? window->FrameRate() : The<Application>().TargetFrameRate());
        The<Preferences>().Update();
    }

    Painter memory;
    // Takes the place of the window's painter for the last frame. The stage gets null right after
    // it, because `memory` is a local variable and must not be used once this function returns.
    if (!options.picture.empty()) The<Stage>().SetPainter(&memory);
    RunFrame(headlessFrameTime);
    The<Stage>().SetPainter(nullptr);
    if (!options.picture.empty()) memory.Pixels().SavePng(options.picture.string());
    EndProgram();
}

}
