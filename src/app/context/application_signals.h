#pragma once

#include "engine/signal.h"
#include "engine/time.h"

namespace quintara::app {

// Raised in each frame, with its length in seconds of game time.
class UnityUpdateSignal : public engine::Signal<float> {};

class ApplicationFocusChangedSignal : public engine::Signal<bool> {};
class ApplicationPauseChangedSignal : public engine::Signal<bool> {};
class ApplicationQuitSignal : public engine::Signal<> {};  // raised once by the context of each scene

class GameToBackgroundSignal : public engine::Signal<> {};
class GameFromBackgroundSignal : public engine::Signal<engine::TimeSpan> {};  // with the time in the background

class ReloadGameSignal : public engine::Signal<> {};         // restarts the game from its loading screen
class ChangeQualitySignal : public engine::Signal<bool> {};  // true: high
class BackButtonPressedSignal : public engine::Signal<> {};

}
