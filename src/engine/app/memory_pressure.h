#pragma once

namespace quintara::engine {

// Whether programs have lately spent more than a tenth of their time waiting for memory. False where the system does
// not tell.
bool IsMemoryShort(const char* pressureFile = "/proc/pressure/memory");

}
