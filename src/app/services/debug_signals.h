#pragma once

#include "engine/signal.h"

namespace quintara::app {

enum class DebugData { All, RunningTime, MemoryFlow };
class ReportDebugDataSignal : public engine::Signal<DebugData> {};  // from now on, crash reports include this data

}
