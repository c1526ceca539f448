#pragma once

#include <boost/container_hash/hash.hpp>

namespace quintara::engine {

// Combines values into one hash, to notice whether any of them has changed.
template<class... T> std::size_t StampOf(const T&... values) {
    std::size_t stamp = 1;
    (boost::hash_combine(stamp, values), ...);
    return stamp;
}

}
