#pragma once

#include <mutex>
#include <string>
#include <vector>

#include "core/logging/log_handler.h"

namespace quintara::app {

// Collects the exceptions and errors that are logged while it exists. It is for runs that nobody watches: the game
// without a window, a script, a test. Missing translations are logged as exceptions, so they are included.
//
// Each fault is printed to standard error once. Exceptions that the crash reporter ignores (a cancelled confirmation,
// no internet, a backend failure) are only printed.
class RunFaults {
public:
    RunFaults();
    ~RunFaults();
    RunFaults(const RunFaults&) = delete;
    RunFaults& operator=(const RunFaults&) = delete;

    bool HasExceptions() const;                   // if true, the run has failed
    std::vector<std::string> Exceptions() const;  // each text once, in order of occurrence
    std::vector<std::string> Errors() const;

private:
    void Add(const core::LogFault& fault);
    std::vector<std::string> TextsOf(core::LogFault::EKind kind) const;

    mutable std::mutex mutex;  // any thread may log
    std::vector<core::LogFault> faults;
    core::LogFaultListener listenerBefore;
};

}
