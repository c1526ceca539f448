#pragma once

#include "engine/signal.h"

namespace quintara::app {

enum class DebugData { All, RunningTime, MemoryFlow };
class ReportDebugDataSignal : public engine::Signal<DebugData> {};  // crash reports shall tell it from now on

}
