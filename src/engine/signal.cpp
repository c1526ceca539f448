#include "engine/signal.h"

#include "engine/text.h"

namespace quintara::engine {

std::string SignalListenerInfo::ToString() const {
    const std::string_view target = method.isStatic ? "static" : IsValid() ? "" : "NULL";
    return Format("{0} -> {1}::{2}", target, method.declaringType, method.name);
}

}
