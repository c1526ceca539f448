/*
 * Measures the process's memory with glibc's `mallinfo2` and Linux's /proc.
 */
#include "engine/application.h"

#include <malloc.h>
#include <unistd.h>

#include <fstream>

namespace quintara::engine {

Application::Application() : version("1.5.0") {}

MemoryUse GetMemoryUse() {
    const auto heap = mallinfo2();
    std::size_t reservedPages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> reservedPages >> residentPages;
    // malloc maps large blocks outside its arena, so they are added to both heap figures.
    return {heap.uordblks + heap.hblkhd, heap.arena + heap.hblkhd,
            residentPages * static_cast<std::size_t>(sysconf(_SC_PAGESIZE))};
}

void ReturnFreeMemory() { malloc_trim(0); }

}
