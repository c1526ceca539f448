#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <string>
#include <thread>

#include "engine/draw/bitmap.h"
#include "engine/main_thread.h"
#include "engine/world.h"

namespace quintara::engine {

// Loads pictures on a separate thread, one after the other.
class PictureReader {
public:
    using Answer = std::function<void(Bitmap)>;

    ~PictureReader();

    // The answer is called on the main thread. A file that cannot be read is logged and gives an empty bitmap.
    void Read(std::string file, float scale, Answer answer);

    // Blocks until every answer is posted. A run without a window calls it after each frame, so that the frame in which
    // a picture arrives does not depend on the speed of the machine.
    void WaitForAll();

private:
    struct Order {
        std::string file;
        float scale;
        Answer answer;
    };

    void Work();

    MainThread& mainThread = The<MainThread>();  // taken first, so that it outlives this object
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Order> waiting;
    int unanswered = 0;
    bool isEnding = false;
    std::thread worker;
};

}
