#pragma once

namespace quintara::engine {

// An object that can release its resources while others still refer to it.
class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

}
