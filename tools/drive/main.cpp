/*
 * Reads the command line, then feeds a script line by line to a Playtest. ReadDriveOptions checks
 * the arguments, Run opens the script and prepares the game, and Play performs the steps and
 * reports failures. Errors inside a step are caught in Play, where the state of the screen can
 * still be printed. Errors before that reach main, which prints just the message. Both lead to
 * exit code 1.
 */
#include <boost/algorithm/string/trim.hpp>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <iostream>

#include "drive/playtest.h"
#include "drive/steps.h"
#include "engine/error.h"
#include "engine/text.h"
#include "game_classes.h"
#include "startup/log_settings.h"

// Plays the real game by a script, without a window, and only with the input of a player. See docs/drive.md.

namespace quintara::drive {
namespace {

// Ends with the heading for the steps, because the help prints the list from StepsHelp right after
// it and patternHelp last.
constexpr char usage[] = R"(drive [OPTIONS] SCRIPT      plays the game from a script; "-" is the standard input

Options:
  --size WxH            of the screen in pixels (1080x1920)
  --notch TOPxBOTTOM    what the device hides of the screen, in pixels
  --language CODE       of the device (en)
  --seed N              another run: other opponents, cards and rewards (1)
  --server FILE         play in real time on the server that wrote this client.json
  --data FOLDER         with --server: keep the devices' data there, for the next run
  --log                 write the game's log and the steps to standard error

Steps, one on each line; a line that begins with # is a comment:
)";

constexpr char patternHelp[] = R"(
TEXT is a whole visible text, the name of an object or the class of a dialog. "*" stands for any characters,
"Shop/Buy" is a "Buy" somewhere below a "Shop", and "Buy #2" the second one from the top left.
A step waits for up to 30 s of game time. One that fails prints what "look" would, and the exit code is 1.
)";

struct DriveOptions {
    DeviceSettings settings;
    int seed = 1;
    Surroundings surroundings;
    bool doesLog = false, isHelpWanted = false;
    std::string script;
};

DriveOptions ReadDriveOptions(int count, char** arguments) {
    DriveOptions options;
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        // Moves on to the next argument, so the loop does not read the value as an option.
        // "--size" as the last argument throws "--size needs a value".
        const auto value = [&]() -> std::string {
            if (++i == count) throw engine::Error(option + " needs a value");
            return arguments[i];
        };
        if (option == "--size") {
            options.settings.size = value();
        } else if (option == "--notch") {
            options.settings.notch = value();
        } else if (option == "--language") {
            options.settings.language = value();
        } else if (option == "--seed") {
            // The number is parsed as the type of the seed, so a text that does not fit it is
            // refused rather than used as 0.
            const auto seed = engine::ParseNumber<decltype(options.seed)>(value());
            if (!seed) throw engine::Error("--seed needs a number");
            options.seed = *seed;
        } else if (option == "--data") {
            options.surroundings.dataFolder = value();
        } else if (option == "--server") {
            options.surroundings.clientJson = value();
        } else if (option == "--log") {
            options.doesLog = true;
        } else if (option == "--help" || option == "-h") {
            options.isHelpWanted = true;
        } else if (options.script.empty() && (option == "-" || !option.starts_with('-'))) {
            options.script = option;
        } else {
            throw engine::Error("Cannot use '" + option + "'; see drive --help");
        }
    }
    // Checked after the loop, since options may come in any order. Asking for help needs no
    // script.
    if (options.script.empty() && !options.isHelpWanted) throw engine::Error("Name a script; see drive --help");
    if (!options.surroundings.dataFolder.empty() && options.surroundings.clientJson.empty())
        throw engine::Error("--data needs --server: a run's own server forgets its accounts");
    return options;
}

// A failed step ends a script. In interactive use, further steps are possible unless the game itself has failed.
bool Play(std::istream& script, const DriveOptions& options) {
    Playtest playtest(options.settings, options.seed, options.surroundings);
    bool hasFailed = false;
    // Runs one step and turns an exception into a report with its place, so that the loop can
    // decide whether to go on.
    const auto play = [&](const std::string& place, const std::function<void()>& step) {
        try {
            step();
        } catch (const std::exception& error) {
            hasFailed = true;
            std::fprintf(stderr, "%s\nFAILED: %s\n", place.c_str(), error.what());
            // The screen can be described only once a device exists, which is not so if the first
            // one failed to start.
            if (playtest.HasDevice()) std::fputs(Look(playtest).c_str(), stderr);
        }
        std::fflush(stdout);  // for interactive use and pipes
    };
    std::string line;
    // A script from a file stops at its first failure. Standard input goes on after a mistyped
    // step, but not after a fault of the game.
    const auto goesOn = [&] { return !hasFailed || (options.script == "-" && !playtest.HasFaults()); };
    // Skipped lines are counted too, so the number matches the line in the script. The condition
    // comes before the read, so no further line is taken after a failure.
    for (int number = 1; goesOn() && std::getline(script, line); ++number) {
        boost::trim(line);
        if (line.empty() || line.starts_with('#')) continue;
        const std::string place = options.script + ":" + std::to_string(number) + ": " + line;
        if (options.doesLog) std::fprintf(stderr, ">>> %s\n", place.c_str());
        play(place, [&] { RunStep(playtest, line); });
    }
    // The end is played like a step, so an error in it also fails the run. After a failure that
    // stops the script it is left out.
    if (goesOn()) play(options.script + ": the end of the game", [&] { playtest.Finish(); });
    // One failed step is enough for exit code 1, even if later interactive steps succeeded.
    return !hasFailed;
}

int Run(const DriveOptions& options) {
    if (options.isHelpWanted) {
        std::printf("%s%s%s", usage, StepsHelp().c_str(), patternHelp);
        return 0;
    }
    std::ifstream file;
    if (options.script != "-") {
        file.open(options.script);
        // Opening a directory for reading can succeed on Linux, so it is checked separately.
        // Otherwise it would look like an empty script that passes.
        if (!file || std::filesystem::is_directory(options.script))
            throw engine::Error("Cannot read " + options.script);
    }
    // The classes have to be known before Play, because the scenes of the game are built from
    // them.
    RegisterGameClasses();
    if (options.doesLog) startup::KeepConsoleLogOn();
    // The file is open only if a script was named, so "-" leads to standard input.
    return Play(file.is_open() ? file : std::cin, options) ? 0 : 1;
}

}
}

// Catches what is thrown outside of a step, such as a wrong option or a script that cannot be
// read.
int main(int count, char** arguments) {
    try {
        return quintara::drive::Run(quintara::drive::ReadDriveOptions(count, arguments));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
