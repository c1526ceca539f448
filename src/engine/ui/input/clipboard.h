#pragma once

#include <string>

namespace quintara::engine {

// The device's clipboard. Without a window the world has one of its own.
class Clipboard {
public:
    std::string Text() const;
    void SetText(const std::string& text);

private:
    std::string ownText;
};

}
