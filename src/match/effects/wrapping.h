#pragma once

// Powers grow with levels that the other device names, and with each card. What is too large wraps around, on every
// device in the same way.
namespace quintara::match {

inline int Plus(int a, int b) { return static_cast<int>(static_cast<unsigned>(a) + static_cast<unsigned>(b)); }
inline int Times(int a, int b) { return static_cast<int>(static_cast<unsigned>(a) * static_cast<unsigned>(b)); }

}
