#pragma once

#include <filesystem>
#include <string>

#include "engine/application.h"

namespace quintara::engine {

// The options of the command line.
struct ProgramOptions {
    bool isHeadless = false;  // no window, and no waiting between frames
    int frames = 0;           // number of frames to play; 0: until the game quits
    std::filesystem::path picture;
    int width = 1080, height = 1920;
    bool doesLog = false;
    std::filesystem::path preferences;  // file with the device's user settings; empty: not saved
    std::filesystem::path server;       // a client.json; empty: the server inside the game
    bool isDeveloper = false;
    bool isShopMocked = false;
    bool doesCheckAssets = false;
    std::string describedClass;  // if set, the description of this class is printed
    bool isHelpWanted = false;
    int hiddenTop = 0, hiddenBottom = 0;  // pixels at the edges that a notch or system buttons cover
    std::string language;                 // if set, used instead of the device's language
    std::string scene;                    // if set, used instead of the first scene
    std::string dialog, dialogContext;    // if set, opened alone
    std::string link;                     // the link that started the game, possibly with text around it
    bool isAutoplaying = false;           // the game plays by itself
    int matches = 1;                      // number of matches to play before it quits
};

extern const char* const programHelp;
ProgramOptions ReadProgramOptions(int count, const char* const* arguments);  // throws an Error that says what is wrong

// Runs the current world from its first scene until the game quits.
void RunProgram(const ProgramOptions& options, const std::string& firstScene);

// The parts of `RunProgram`, for tools with a frame loop of their own.
constexpr double headlessFrameTime = 1.0 / 60;
void SetUpDevice(const ProgramOptions& options);  // sets the screen, language, preferences and data folder
void RunHeadlessFrame();
void EndProgram();

}
