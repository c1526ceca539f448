/*
 * Runs an endless coroutine that reveals a string one character at a time, waits and starts over.
 */
#include "meta/widgets/do_tween_text_controller.h"

namespace quintara::meta {

void DoTweenTextController::Describe(engine::Description<DoTweenTextController>& d) {
    using D = DoTweenTextController;
    d.Base<Component>().Fields<&D::textToUpdate, &D::duration, &D::delay>();
}

engine::Routine DoTweenTextController::TypeDots() {
    const std::string dots = ". . .";
    co_await engine::Seconds(0.2f);
    while (true) {
        textToUpdate->SetText("");
        for (std::size_t count = 1; count <= dots.size(); ++count) {
            // Spaces take a step too: the default 2 seconds over 5 characters give 0.4 seconds
            // each, with new dots on steps 1, 3 and 5.
            co_await engine::Seconds(duration / static_cast<float>(dots.size()));
            textToUpdate->SetText(dots.substr(0, count));
        }
        co_await engine::Seconds(delay);
    }
}

}
