#pragma once

#include "engine/signal.h"

namespace quintara::ui {

class DynamicListScroller;

// A list tells that its entries have changed, and names its scroller.
class DynamicListEntriesChangedSignal : public engine::Signal<const DynamicListScroller*> {};

}
