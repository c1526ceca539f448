#pragma once

namespace quintara::engine {

// Has something to release before its end. It may be asked for while others still refer to it.
class IDisposable {
public:
    virtual ~IDisposable() = default;
    virtual void Dispose() = 0;
};

}
