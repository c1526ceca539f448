/*
 * Keeps the faults that the log handler reports during the object's lifetime. The constructor
 * installs a listener that leads to Add, and the queries filter the collected list by kind, under
 * the same mutex.
 */
#include "app/services/run_faults.h"

#include <algorithm>
#include <cstdio>

#include "core/logging/log_manager.h"

namespace quintara::app {

using core::LogFault;

RunFaults::RunFaults() {
    listenerBefore = core::LogManager::Handler().SetFaultListener([this](const LogFault& fault) { Add(fault); });
}

// Objects of this class must end in the reverse order of their creation, because each one puts
// back the listener it found.
RunFaults::~RunFaults() { core::LogManager::Handler().SetFaultListener(std::move(listenerBefore)); }

bool RunFaults::HasExceptions() const { return !Exceptions().empty(); }
std::vector<std::string> RunFaults::Exceptions() const { return TextsOf(LogFault::EKind::Exception); }
std::vector<std::string> RunFaults::Errors() const { return TextsOf(LogFault::EKind::Error); }

void RunFaults::Add(const LogFault& fault) {
    const std::lock_guard lock(mutex);
    // A text that is logged both as an error and as an exception is kept twice, once for each
    // kind.
    const auto isSame = [&](const LogFault& each) { return each.kind == fault.kind && each.text == fault.text; };
    if (std::ranges::any_of(faults, isSame)) return;  // a broken per-frame hook would add the same fault in every frame
    faults.push_back(fault);
    std::fprintf(stderr, "%s\n", fault.text.c_str());
}

std::vector<std::string> RunFaults::TextsOf(LogFault::EKind kind) const {
    const std::lock_guard lock(mutex);
    std::vector<std::string> texts;
    for (const LogFault& fault : faults) {
        if (fault.kind == kind) texts.push_back(fault.text);
    }
    return texts;
}

}
