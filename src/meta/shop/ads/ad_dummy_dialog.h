#pragma once

#include "ui/dialogs/adialog.h"

namespace quintara::toolbox {
class ProgressBar;
}

namespace quintara::meta {

// Replaces the video in builds without an ad network: it fills a progress bar, calls back and closes.
class AdDummyDialog : public ui::ADialog {
public:
    struct Context : ui::DialogContext<AdDummyDialog> {
        engine::Callback<> Callback;
    };

    static void Describe(engine::Description<AdDummyDialog>& d);

protected:
    void OnOpen() override;
    void OnClose() override { StopAllRoutines(); }
    void OnBackButtonPressed() override {}

private:
    engine::Routine Play();

    int duration = 3;  // in seconds
    engine::Ref<toolbox::ProgressBar> progressBar;
};

}
