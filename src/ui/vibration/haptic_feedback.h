#pragma once

namespace quintara::ui {

enum class ImpactFeedbackStyle { Light, Medium, Heavy };

// Lets the player feel that something was hit, on devices that can do so. None of those that the game runs on can.
namespace HapticFeedbackPlugin {

inline void ImpactOccured(ImpactFeedbackStyle) {}

}

}
