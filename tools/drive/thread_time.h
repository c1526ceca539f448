#pragma once

#include <ctime>

namespace quintara::drive {

// The processor time of this thread in seconds, which doesn't depend on the load of the machine. Pictures are loaded by
// another thread.
inline double ThreadSeconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

}
