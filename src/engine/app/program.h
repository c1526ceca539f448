#pragma once

#include <filesystem>
#include <string>

#include "engine/application.h"

namespace quintara::engine {

// What the command line asks for.
struct ProgramOptions {
    bool isHeadless = false;  // without a window, and on a clock that does not wait
    int frames = 0;           // how many to play; 0: until the game quits
    std::filesystem::path picture;
    int width = 1080, height = 1920;
    bool doesLog = false;
    std::filesystem::path preferences;  // where the device's user settings are kept; empty: nowhere
    std::filesystem::path server;       // a client.json; empty: the server inside the game
    bool isDeveloper = false;
    bool isShopMocked = false;
    bool doesCheckAssets = false;
    std::string describedClass;  // to be printed
    bool isHelpWanted = false;
    int hiddenTop = 0, hiddenBottom = 0;  // pixels that a notch and the device's own buttons take away
    std::string language;                 // in place of the device's
    std::string scene;                    // in place of the first one
    std::string dialog, dialogContext;    // to be opened alone
    std::string link;                     // that started the game; maybe with the message around it
    bool isAutoplaying = false;           // without anybody at the screen
    int matches = 1;                      // then the game quits
};

extern const char* const programHelp;
ProgramOptions ReadProgramOptions(int count, const char* const* arguments);  // throws an Error that says what is wrong

// Plays the current world from its first scene to the end.
void RunProgram(const ProgramOptions& options, const std::string& firstScene);

// The pieces of RunProgram, for tools that have a frame loop of their own.
constexpr double headlessFrameTime = 1.0 / 60;
void SetUpDevice(const ProgramOptions& options);  // screen, language, preferences and data folder
void RunHeadlessFrame();
void EndProgram();

}
