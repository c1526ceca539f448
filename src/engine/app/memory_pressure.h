#pragma once

namespace quintara::engine {

// Whether processes have lately spent more than a tenth of their time waiting for memory. False if the system does not
// report it.
bool IsMemoryShort(const char* pressureFile = "/proc/pressure/memory");

}
