/*
 * Registers the haptic feedback sender and the vibration config with the engine.
 */
#include "ui/classes.h"

#include "ui/vibration/haptic_feedback.h"
#include "ui/vibration/vibration_config.h"

namespace quintara::ui {

void RegisterVibrationClasses() { engine::Classes::Register<HapticFeedbackSender, VibrationConfig>(); }

}
