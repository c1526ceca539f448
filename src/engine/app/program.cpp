#include "engine/app/program.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cstdlib>
#include <optional>
#include <string_view>
#include <thread>

#include "engine/draw/window.h"
#include "engine/frame.h"
#include "engine/log.h"
#include "engine/preferences.h"
#include "engine/scenes.h"
#include "engine/time.h"
#include "engine/ui/input/input.h"
#include "engine/ui/stage.h"
#include "engine/world.h"

namespace quintara::engine {

const char* const programHelp = R"(Options:
  --size WxH           size of the window in pixels (1080x1920)
  --headless           no window, and no waiting between frames
  --frames N           quit after so many frames
  --picture FILE.png   save what the last frame shows
  --preferences FILE   where settings are kept (with --headless: nowhere)
  --log                write what happens to the console
)";

namespace {

constexpr double frameTime = 1.0 / 60;

int ReadNumber(std::string_view text, std::string_view option) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number <= 0 || number > 1'000'000'000) {
        throw Error(std::string(option) + " needs a number above 0, not '" + std::string(text) + "'");
    }
    return number;
}

std::filesystem::path DataFolder() {
    const char* const chosen = std::getenv("XDG_DATA_HOME");
    if (chosen && *chosen == '/') return std::filesystem::path(chosen) / "quintara";
    const char* const home = std::getenv("HOME");
    return home && *home ? std::filesystem::path(home) / ".local/share/quintara" : std::filesystem::path();
}

void OpenPreferences(const std::filesystem::path& file) {
    if (file.empty()) return;
    std::error_code ignored;  // when there is no folder, opening says so
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), ignored);
    The<Preferences>().Open(file);
}

template<class Signal> void Tell(Signal& signal, bool value) {
    try {
        signal.Dispatch(value);
    } catch (const std::exception& exception) {
        Log::Exception(exception, "Application");
    }
}

// Brings what the window tells to the game, and what the game wants of it to the window.
class WindowLink {
public:
    WindowLink(int width, int height) : window("Quintara", width, height) {
        The<Stage>().SetPainter(&window.GetPainter());
        Update();
    }
    ~WindowLink() { The<Stage>().SetPainter(nullptr); }

    void Update() {
        auto& application = The<Application>();
        for (const WindowEvent& event : window.TakeEvents()) {
            if (std::holds_alternative<QuitEvent>(event)) application.Quit();
            if (std::holds_alternative<ResizeEvent>(event)) The<Stage>().Redraw();
            if (const auto* focus = std::get_if<FocusEvent>(&event)) Tell(application.OnFocusChanged, focus->hasFocus);
            if (const auto* pause = std::get_if<PauseEvent>(&event)) Tell(application.OnPauseChanged, pause->isPaused);
            The<Input>().Add(event);
        }
        const Vector2 size{static_cast<float>(window.Width()), static_cast<float>(window.Height())};
        The<Screen>().Set(size, window.DotsPerInch(), window.SafeArea());

        const auto wanted = The<Input>().TextArea();
        if (wanted == textArea) return;
        textArea = wanted;
        wanted ? window.StartTextInput(*wanted) : window.StopTextInput();
    }

private:
    Window window;
    std::optional<Rect> textArea;
};

// A display holds up the game until it can show the next picture. Some don't, and some are faster than the game.
void WaitForFrame(double began) {
    const double length = 1.0 / std::max(The<Application>().TargetFrameRate(), 1);
    const double left = length - (The<Clock>().SecondsSinceStart() - began);
    if (left > 0.001) std::this_thread::sleep_for(std::chrono::duration<double>(left - 0.001));
}

}

ProgramOptions ReadProgramOptions(int count, const char* const* arguments) {
    ProgramOptions options;
    bool hasPreferences = false;
    for (int i = 0; i < count; ++i) {
        const std::string_view option = arguments[i];
        const auto value = [&]() -> std::string_view {
            if (++i == count) throw Error(std::string(option) + " needs a value");
            return arguments[i];
        };
        if (option == "--headless") {
            options.isHeadless = true;
        } else if (option == "--log") {
            options.doesLog = true;
        } else if (option == "--help") {
            options.isHelpWanted = true;
        } else if (option == "--frames") {
            options.frames = ReadNumber(value(), option);
        } else if (option == "--picture") {
            options.picture = value();
        } else if (option == "--preferences") {
            options.preferences = value();
            hasPreferences = true;
        } else if (option == "--size") {
            const std::string_view size = value();
            const auto cross = std::min(size.find('x'), size.size());
            options.width = ReadNumber(size.substr(0, cross), option);
            options.height = ReadNumber(size.substr(std::min(cross + 1, size.size())), option);
            if (std::max(options.width, options.height) > 16384) throw Error("--size is too large");
        } else {
            throw Error("There is no option '" + std::string(option) + "'");
        }
    }
    const auto folder = DataFolder();
    if (!hasPreferences && !options.isHeadless && !folder.empty()) options.preferences = folder / "preferences.db";
    return options;
}

void RunProgram(const ProgramOptions& options, const std::string& firstScene) {
    auto& clock = The<Clock>();
    auto& application = The<Application>();
    The<Screen>().SetSize({static_cast<float>(options.width), static_cast<float>(options.height)});
    std::optional<WindowLink> window;
    if (!options.isHeadless) {
        window.emplace(options.width, options.height);
        clock.FollowDevice();
    }
    OpenPreferences(options.preferences);
    The<SceneSystem>().Load(firstScene);

    double last = clock.SecondsSinceStart();
    for (int frame = 1; !application.IsQuitting() && (options.frames == 0 || frame < options.frames); ++frame) {
        if (window) {
            const double now = clock.SecondsSinceStart();
            window->Update();
            RunFrame(
                std::min(now - std::exchange(last, now), 0.25));  // after a long pause the game goes on where it was
            WaitForFrame(now);
        } else {
            RunFrame(frameTime);
        }
        The<Preferences>().Update();
    }

    Painter memory;
    if (!options.picture.empty()) The<Stage>().SetPainter(&memory);
    RunFrame(frameTime);
    The<Stage>().SetPainter(nullptr);
    if (!options.picture.empty()) memory.Pixels().SavePng(options.picture.string());
    application.OnQuit.Dispatch();
}

}
