#pragma once

#include "engine/signal.h"

namespace quintara::ui {

class DynamicListScroller;

// Raised when the entries of a list have changed, with the list's scroller.
class DynamicListEntriesChangedSignal : public engine::Signal<const DynamicListScroller*> {};

}
