#pragma once

#include "engine/signal.h"
#include "engine/time.h"

namespace quintara::app {

class UnityUpdateSignal : public engine::Signal<float> {};  // each frame, with its length in seconds of game time

class ApplicationFocusChangedSignal : public engine::Signal<bool> {};
class ApplicationPauseChangedSignal : public engine::Signal<bool> {};
class ApplicationQuitSignal : public engine::Signal<> {};  // once for each context of a scene

class GameToBackgroundSignal : public engine::Signal<> {};
class GameFromBackgroundSignal : public engine::Signal<engine::TimeSpan> {};  // with the time away

class ReloadGameSignal : public engine::Signal<> {};         // starts the game again from its loading screen
class ChangeQualitySignal : public engine::Signal<bool> {};  // true: high
class BackButtonPressedSignal : public engine::Signal<> {};

}
