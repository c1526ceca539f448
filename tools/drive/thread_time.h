#pragma once

#include <ctime>

namespace quintara::drive {

// How long this thread has worked, in seconds, however busy the machine is. Pictures are read on another thread.
inline double ThreadSeconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

}
