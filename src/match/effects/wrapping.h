#pragma once

// Levels come from peers and power grows with each card, so a sum may overflow. Unsigned arithmetic wraps in the same
// way on every device.
namespace quintara::match {

inline int Plus(int a, int b) { return static_cast<int>(static_cast<unsigned>(a) + static_cast<unsigned>(b)); }
inline int Times(int a, int b) { return static_cast<int>(static_cast<unsigned>(a) * static_cast<unsigned>(b)); }

}
