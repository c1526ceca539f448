/*
 * Imitates an ad with a progress bar that runs for the set duration, then calls back and closes.
 */
#include "meta/shop/ads/ad_dummy_dialog.h"

#include "engine/time.h"
#include "toolbox/views/progress_bar.h"

namespace quintara::meta {

void AdDummyDialog::Describe(engine::Description<AdDummyDialog>& d) {
    d.Base<ADialog>().Fields<&AdDummyDialog::duration, &AdDummyDialog::progressBar>();
}

void AdDummyDialog::OnOpen() { StartRoutine(Play()); }

engine::Routine AdDummyDialog::Play() {
    const auto length = static_cast<float>(duration);
    // With a length of 3 and frames of 0.5 seconds, six steps are drawn, from 0 to 2.5. A duration
    // of 0 skips the loop and calls back at once.
    for (float time = 0; time < length; time += engine::The<engine::Clock>().DeltaTime()) {
        progressBar->SetProgress(time / length);
        co_await engine::NextFrame();
    }
    if (const auto* shown = GetContext<Context>()) engine::Callback<>(shown->Callback)();
    RequestClose();
}

}
