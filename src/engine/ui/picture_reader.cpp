/*
 * Passes orders through a queue to one worker thread, which starts with the first order, and posts
 * the loaded bitmaps to the main thread. `mutex` guards the queue, `unanswered` and `isEnding`.
 * Both the worker and `WaitForAll` wait on `changed`, so a notification has to wake all.
 */
#include "engine/ui/picture_reader.h"

#include <SDL2/SDL_thread.h>

#include "engine/log.h"

namespace quintara::engine {

PictureReader::~PictureReader() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    changed.notify_all();
    if (worker.joinable()) worker.join();
}

void PictureReader::Read(std::string file, float scale, Answer answer) {
    {
        const std::lock_guard lock(mutex);
        waiting.push_back({std::move(file), scale, std::move(answer)});
        ++unanswered;
    }
    if (!worker.joinable()) worker = std::thread([this] { Work(); });
    changed.notify_all();
}

void PictureReader::WaitForAll() {
    std::unique_lock lock(mutex);
    changed.wait(lock, [this] { return unanswered == 0; });
}

void PictureReader::Work() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return isEnding || !waiting.empty(); });
        // Orders still in the queue are dropped without an answer; a picture already being loaded
        // is finished and posted first.
        if (isEnding) break;
        Order order = std::move(waiting.front());
        waiting.pop_front();
        lock.unlock();
        Bitmap bitmap;
        try {
            bitmap = Bitmap::Load(order.file, order.scale);
        } catch (const PictureError& error) {
            Log::Exception(error, order.file);
        }
        mainThread.Post(
            [answer = std::move(order.answer), bitmap = std::move(bitmap)]() mutable { answer(std::move(bitmap)); });
        lock.lock();
        // Counted only after the post, or `WaitForAll` could return too early.
        --unanswered;
        changed.notify_all();
    }
    SDL_TLSCleanup();  // frees SDL's error text for this thread
}

}
