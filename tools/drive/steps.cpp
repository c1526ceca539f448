#include "drive/steps.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <sstream>
#include <utility>

#include "core/messaging/global_context.h"
#include "drive/cheat.h"
#include "drive/monkey.h"
#include "drive/playtest.h"
#include "drive/sight.h"
#include "duel/finger.h"
#include "engine/application.h"
#include "engine/draw/painter.h"
#include "engine/text.h"
#include "engine/ui/input/clipboard.h"
#include "engine/ui/input/input.h"
#include "match/bots/bot_behaviour_controller.h"
#include "match/bots/bot_definition_service.h"
#include "match/bots/bot_model.h"
#include "match/engine/match_service.h"
#include "match/engine/match_state_model.h"
#include "match/players/player_model.h"
#include "sdk/rooms/local_link.h"
#include "server/server.h"
#include "tutorial/tutorial_controller.h"

namespace quintara::drive {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Error;
using engine::Format;
using engine::The;
using engine::Vector2;

namespace {

// In seconds of game time.
constexpr double settlingTime = 0.5;  // the pause after a step, in which animations can finish
constexpr double longestMatch = 20 * 60;

// With a `count` of 0, any number of numbers is accepted.
std::vector<double> Numbers(const std::string& text, std::size_t count) {
    std::istringstream words(text);
    std::vector<double> numbers;
    for (std::string word; words >> word;) {
        char* end = nullptr;
        numbers.push_back(std::strtod(word.c_str(), &end));
        const bool isValid = *end == '\0' && numbers.back() >= 0 && numbers.back() <= 1e6;
        if (!isValid) throw Error(Format("\"{0}\" is no number from 0 to a million", word));
    }
    if (count > 0 && numbers.size() != count) throw Error(Format("this step takes {0} number(s)", count));
    return numbers;
}

Vector2 ScreenPoint(double x, double y) {
    const Vector2 size = The<engine::Screen>().Size();
    if (x >= size.x || y >= size.y) throw Error(Format("{0} {1} is off the screen of {2}x{3}", x, y, size.x, size.y));
    return Flipped({static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f});
}

// Removes quotes, which a pattern only needs if it begins with "no " or "at ".
std::string Unquoted(const std::string& text) {
    const bool isQuoted = text.size() >= 2 && text.front() == '"' && text.back() == '"';
    return isQuoted ? text.substr(1, text.size() - 2) : text;
}

// Waits until the target can be tapped and has stopped moving.
Vector2 Aim(Playtest& playtest, const std::string& target) {
    if (target.starts_with("at ")) {
        const auto numbers = Numbers(target.substr(3), 2);
        return ScreenPoint(numbers[0], numbers[1]);
    }
    Sight::Found found;
    int looksWhileMoving = 0;
    const auto isReady = [&] {
        const auto before = std::exchange(found, Sight().Reach(Unquoted(target))).point;
        return found.point && (found.point == before || ++looksWhileMoving > 5);
    };
    if (!playtest.PassUntil(isReady) && !found.point) throw Error(found.problem);
    return *found.point;
}

void Tap(Playtest& playtest, const std::string& target) { playtest.Press(Aim(playtest, target), 0.05); }
void TapTwice(Playtest& playtest, const std::string& target) {
    const Vector2 point = Aim(playtest, target);
    playtest.Press(point, 0.05);
    playtest.Pass(0.1);
    playtest.Press(point, 0.05);
}
void Hold(Playtest& playtest, const std::string& target) { playtest.Press(Aim(playtest, target), 1.5); }
void Back(Playtest& playtest, const std::string&) { playtest.PressKey("Escape"); }
void Key(Playtest& playtest, const std::string& name) { playtest.PressKey(name); }

void Drag(Playtest& playtest, const std::string& text) {
    const auto numbers = Numbers(text, 0);
    if (numbers.size() < 4 || numbers.size() % 2 != 0) throw Error("a drag needs at least two points");
    std::vector<Vector2> way;
    for (std::size_t i = 0; i < numbers.size(); i += 2) way.push_back(ScreenPoint(numbers[i], numbers[i + 1]));
    playtest.Drag(way, 0.25, 0.5);
}

void Type(Playtest&, const std::string& text) {
    if (!The<engine::Input>().TextField()) throw Error("no text field is selected; tap one first");
    The<engine::Input>().Add(engine::TextEvent{Unquoted(text)});
}

// Without a text, pastes what was last copied or shared on any device.
void Paste(Playtest& playtest, const std::string& text) {
    if (!text.empty()) The<engine::Clipboard>().SetText(Unquoted(text));
    playtest.PressKey("V", true);
}

void Expect(Playtest& playtest, const std::string& text) {
    const bool isWanted = !text.starts_with("no ");
    const std::string pattern = Unquoted(isWanted ? text : text.substr(3));
    const double start = playtest.SecondsPlayed();
    Sight::Found found;
    const auto isMet = [&] { return (found = Sight().See(pattern)).point.has_value() == isWanted; };
    if (!playtest.PassUntil(isMet)) {
        throw Error(isWanted ? found.problem : Format("\"{0}\" can still be seen", pattern));
    }
    if (playtest.SecondsPlayed() > start) playtest.Pass(settlingTime);
}

// Taps until the reward dialog closes. Some pages can only be closed by their button.
void Collect(Playtest& playtest, const std::string&) {
    const auto isOpen = [] { return Sight().See("RewardsDialog").point.has_value(); };
    if (!playtest.PassUntil(isOpen)) throw Error("there is no reward");
    for (const double end = playtest.SecondsPlayed() + 120; isOpen(); playtest.Pass(0.3)) {
        if (playtest.SecondsPlayed() > end) throw Error("the reward does not end");
        Sight::Found place = Sight().Reach("RewardsDialog/Continue");
        if (!place.point) place = Sight().Reach("RewardsDialog/Shade");
        if (place.point) playtest.Press(*place.point, 0.05);
    }
}

// The first tap on a line only completes its text.
void Listen(Playtest& playtest, const std::string&) {
    const auto isTalking = [] { return Sight().Reach("Dialogue/Shade").point.has_value(); };
    if (!playtest.PassUntil(isTalking)) throw Error("nobody says anything");
    for (const double end = playtest.SecondsPlayed() + 120; isTalking(); playtest.Pass(0.5)) {
        if (playtest.SecondsPlayed() > end) throw Error("the dialogue does not end");
        playtest.Press(*Sight().Reach("Dialogue/Shade").point, 0.05);
    }
}

void Wait(Playtest& playtest, const std::string& text) { playtest.Pass(Numbers(text, 1)[0]); }

void Skip(Playtest& playtest, const std::string& text) {
    playtest.Skip(engine::TimeSpan::FromHours(Numbers(text, 1)[0]));
    playtest.Pass(1.1);  // countdowns are updated once a second
}

void Sleep(Playtest& playtest, const std::string& text) {
    playtest.Current().framesToSleep = static_cast<int>(Numbers(text, 1)[0] / engine::headlessFrameTime);
}

void PutAside(Playtest& playtest, const std::string& text) {
    auto& onPauseChanged = The<engine::Application>().OnPauseChanged;
    onPauseChanged.Dispatch(true);
    Sleep(playtest, text);
    Wait(playtest, text);
    onPauseChanged.Dispatch(false);
}

const match::MatchStateModel* MatchState() {
    const bool isThere = core::GlobalContext::Models().HasBinding<match::MatchStateModel>();
    return isThere ? GetModel<match::MatchStateModel>().Get() : nullptr;
}

bool IsMatchRunning() { return MatchState() && MatchState()->isMatchRunning && !MatchState()->matchResult; }

bool IsAgainstPerson() {
    return core::GlobalContext::Services().HasBinding<match::MatchService>() &&
           GetService<match::MatchService>()->IsPvPMatch();
}

// In a match between two devices, the moves of a bot would not be sent to the other one, so simulated fingers play on
// each device.
void PlayWithFingers(Playtest& playtest, const std::string& outcome) {
    match::Finger finger(1);
    for (const double end = playtest.SecondsPlayed() + longestMatch; IsMatchRunning(); playtest.Pass(0.2)) {
        if (playtest.SecondsPlayed() > end) throw Error("the match does not end");
        for (const auto& device : playtest.Devices()) {
            if (outcome == (device.get() == &playtest.Current() ? "lose" : "win")) continue;
            const engine::World::Use inside(device->GetWorld());
            if (IsMatchRunning()) finger.Move();
        }
    }
}

// Taps on the tutorial's explanations, and links random cards while the tutorial has stopped the bots.
void PlayThroughTutorial(Playtest& playtest, match::Finger& finger) {
    const auto* const tutorial = tutorial::TutorialController::Instance();
    if (!tutorial || !tutorial->IsRunning()) return;
    const Sight sight;
    for (const auto& explanation : {sight.Reach("Dialogue/Shade"), sight.See("Hint/Bubble")}) {
        if (explanation.point) playtest.Press(*explanation.point, 0.05);
    }
    if (IsMatchRunning() && GetModel<match::MatchBotModel>()->botsPaused) finger.Move();
}

void Autoplay(Playtest& playtest, const std::string& outcome) {
    if (!outcome.empty() && outcome != "win" && outcome != "lose") throw Error("write: autoplay [win|lose]");
    if (!playtest.PassUntil(IsMatchRunning)) throw Error("no match is running");
    if (IsAgainstPerson()) return PlayWithFingers(playtest, outcome);
    match::QuintaraPlayer* const player = GetService<match::PlayerService>()->GetLocalPlayer();
    if (!player) throw Error("the player does not take part in this match");
    if (outcome == "win") {
        for (auto* const opponent : GetModel<match::MatchBotModel>()->activeBots) opponent->StopBot();
    }
    if (outcome != "lose") {
        GetSignal<match::AttachBotToPlayerSignal>().Dispatch(
            player, *GetService<match::BotDefintionService>()->GetAppropriatedBotByPlayer(*player));
    }
    match::Finger finger(1);
    for (const double end = playtest.SecondsPlayed() + longestMatch; IsMatchRunning(); playtest.Pass(0.2)) {
        if (playtest.SecondsPlayed() > end) throw Error("the match does not end");
        if (outcome != "lose") PlayThroughTutorial(playtest, finger);
    }
}

void PrintLook(Playtest& playtest, const std::string& text) {
    std::fputs((text.empty() ? Look(playtest) : Sight().Places(Unquoted(text))).c_str(), stdout);
}

// While it exists, the current device draws its frames into it.
struct ScreenCapture {
    ScreenCapture() { stage.SetPainter(&painter); }
    ~ScreenCapture() { stage.SetPainter(nullptr); }

    engine::Stage& stage = The<engine::Stage>();
    engine::Painter painter;
};

// Texts are only sharp when they are drawn twice at the same position. Only a frame draws what a player sees: after its
// end, a new scene may already be there that has not started yet.
void Picture(Playtest& playtest, const std::string& file) {
    ScreenCapture capture;
    capture.stage.Draw();  // the only time on a device that sleeps
    playtest.Pass(engine::headlessFrameTime);
    std::filesystem::create_directories(std::filesystem::absolute(file).parent_path());
    capture.painter.Pixels().SavePng(file);
}

void PlayAtRandom(Playtest& playtest, const std::string& text) {
    const auto numbers = Numbers(text, 2);
    RunMonkey(playtest, static_cast<int>(numbers[0]), static_cast<int>(numbers[1]));
}

void DisturbLinks(Playtest& playtest, const std::string& how) {
    sdk::LocalNetwork& links = playtest.Current().Links();
    if (how == "stall") return links.Stall();
    if (how == "cut") return links.Cut();
    if (how == "restore") return links.Restore();
    if (!how.starts_with("delay ")) throw Error("write: link stall|cut|restore|delay SECONDS");
    links.SetDelay(Numbers(how.substr(6), 1)[0]);
}

void DisturbRequests(Playtest& playtest, const std::string& text) {
    if (text == "none") return playtest.Current().Disturb({.isServerAway = true});
    const auto numbers = Numbers(text, 2);
    playtest.Current().Disturb({.lostPercent = numbers[0], .longestDelay = numbers[1]});
}

void SwitchDevice(Playtest& playtest, const std::string& name) { playtest.SwitchTo(name); }
void Restart(Playtest& playtest, const std::string&) { playtest.Restart(); }

void SetSize(Playtest& playtest, const std::string& size) { playtest.settings.size = size; }
void SetNotch(Playtest& playtest, const std::string& notch) { playtest.settings.notch = notch; }
void SetLanguage(Playtest& playtest, const std::string& code) { playtest.settings.language = code; }
void SetAccount(Playtest& playtest, const std::string& device) { playtest.settings.account = device; }
void SetTutorial(Playtest& playtest, const std::string& part) {
    if (!part.empty() && part != "lessons") throw Error("write: tutorial [lessons]");
    playtest.settings.skippedTutorial = {.matches = !part.empty(), .lessons = false};
}

void MakeDevelopers(Playtest& playtest, const std::string&) {
    if (!playtest.OwnServer()) throw Error("only drive's own server makes everybody a developer");
    playtest.OwnServer()->MakeEveryoneDeveloper();
}

enum class EStepKind {
    Acts,      // uses the running game; the screen then gets time to settle
    Watches,   // only reads the running game
    Handles,   // changes the device; works even if the game has quit
    Arranges,  // needs no device
};

struct Step {
    std::string_view name, argument;
    void (*run)(Playtest&, const std::string& argument);
    EStepKind kind;
    std::string_view help;
};

using enum EStepKind;

// clang-format off
constexpr Step steps[] = {
    {"tap",      "TEXT",           Tap,          Acts,     "waits until it can be tapped, and taps it; also: tap at X Y"},
    {"doubletap", "TEXT",          TapTwice,     Acts,     "two taps 0.15 s apart, the second on whatever is there by then"},
    {"hold",     "TEXT",           Hold,         Acts,     "the same, but the finger stays down for 1.5 s"},
    {"drag",     "X1 Y1 X2 Y2...", Drag,         Acts,     "through the points, in pixels from the upper left"},
    {"type",     "TEXT",           Type,         Acts,     "into the text field that was tapped"},
    {"paste",    "[TEXT]",         Paste,        Acts,     "into the selected text field, or else as a link to open"},
    {"key",      "NAME",           Key,          Acts,     "Return, Backspace, Left ..."},
    {"back",     "",               Back,         Acts,     "the back key"},
    {"expect",   "TEXT",           Expect,       Watches,  "waits until it can be seen; also: expect no TEXT"},
    {"collect",  "",               Collect,      Acts,     "taps through the rewards dialog until it has closed"},
    {"listen",   "",               Listen,       Acts,     "taps through the dialogue of a tutorial"},
    {"wait",     "SECONDS",        Wait,         Handles,  "lets the game run"},
    {"skip",     "HOURS",          Skip,         Handles,  "moves the clocks of all devices and of the server"},
    {"sleep",    "SECONDS",        Sleep,        Handles,  "the device stands still for so long, as if it was asleep"},
    {"aside",    "SECONDS",        PutAside,     Acts,     "the player leaves the game in the background for so long"},
    {"autoplay", "[win|lose]",     Autoplay,     Acts,     "a bot plays the match to its end, or one side alone"},
    {"look",     "[TEXT]",         PrintLook,    Handles,  "prints dialogs, texts and controls, or where each TEXT is"},
    {"picture",  "FILE.png",       Picture,      Watches,  "saves what the screen shows"},
    {"monkey",   "STEPS SEED",     PlayAtRandom, Handles,  "random taps, drags, texts and back keys"},
    {"cheat",    "NAME ARGUMENTS", RunCheat,     Acts,     "sets the account up with one of the server's cheats"},
    {"link",     "HOW",            DisturbLinks, Handles,  "stall, cut, restore or delay SECONDS: the device's link to the rooms"},
    {"requests", "LOST DELAY",     DisturbRequests, Handles, "so many percent lose their answer, the others wait up to DELAY seconds; also: requests none"},
    {"restart",  "",               Restart,      Handles,  "ends the game and starts it with what it has stored"},
    {"device",   "NAME",           SwitchDevice, Arranges, "goes on with this device, and starts it if it is new"},
    {"size",     "WxH",            SetSize,      Arranges, "of the devices that start after this line"},
    {"notch",    "TOPxBOTTOM",     SetNotch,     Arranges, "likewise"},
    {"language", "CODE",           SetLanguage,  Arranges, "likewise"},
    {"account",  "DEVICE",         SetAccount,   Arranges, "devices that start after this line can restore that one's game"},
    {"developer", "",              MakeDevelopers, Arranges, "who logs in after this line has the cheat menu"},
    {"tutorial", "[lessons]",      SetTutorial,  Arranges, "new players on these devices begin with it, or with the menu's lessons"},
};
// clang-format on

}

void RunStep(Playtest& playtest, std::string_view line) {
    const std::string_view name = line.substr(0, line.find_first_of(" \t"));
    const std::string argument(line.substr(std::min(line.find_first_not_of(" \t", name.size()), line.size())));
    const Step* const step = std::ranges::find(steps, name, &Step::name);
    if (step == std::end(steps)) throw Error(Format("there is no step \"{0}\"; drive --help lists them", name));
    const bool fitsUsage = step->argument.starts_with('[') || argument.empty() == step->argument.empty();
    if (!fitsUsage) throw Error(Format("write: {0} {1}", name, step->argument));

    if (step->kind != Arranges && !playtest.HasDevice()) playtest.SwitchTo("first");
    const bool needsGame = step->kind == Acts || step->kind == Watches;
    if (needsGame && playtest.Current().HasQuit()) throw Error("the game has quit");
    step->run(playtest, argument);
    if (step->kind == Acts) playtest.Pass(settlingTime);
}

std::string Look(Playtest& playtest) {
    const Device& device = playtest.Current();
    return Format("--- Device \"{0}\" after {1:0.0} s\n", device.Name(), playtest.SecondsPlayed()) +
           (device.HasQuit() ? "The game has quit.\n" : Sight().Describe());
}

std::string StepsHelp() {
    std::string text;
    for (const Step& step : steps) {
        std::string usage = Format("  {0} {1}", step.name, step.argument);
        usage.resize(24, ' ');
        text += usage + std::string(step.help) + "\n";
    }
    return text;
}

}
