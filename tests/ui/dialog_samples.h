#pragma once

#include <functional>
#include <initializer_list>
#include <ostream>
#include <string>
#include <vector>

#include "ui/dialogs/adialog.h"

namespace quintara::ui {

// One way to show a dialog. Every registered dialog needs at least one, in the dialog_samples.cpp of its topic's
// folder:
//
//     const ui::DialogSamples shopSamples = {
//         ui::Sample<ShopDialog>(),
//         ui::Sample<OfferDialog>("SoldOut", [] { return std::make_shared<OfferDialogContext>(SoldOutOffer()); }),
//     };
//
// dialog_samples_test.cpp opens each in both languages and on a small screen with a notch. To look at them:
//
//     DIALOG_PICTURES=folder build/quintara-tests --gtest_filter='*EveryDialog*OfferDialog*'
struct DialogSample {
    engine::TypeKey dialogType;
    std::string variant;  // letters and digits
    std::function<std::shared_ptr<IDialogContext>()> makeContext;
    std::function<void(ADialog&)> whenOpen;
};

inline void PrintTo(const DialogSample& sample, std::ostream* out) { *out << sample.dialogType.Name(); }

// makeContext runs in a fresh world with the core context and a new player, and may set up whatever the dialog reads,
// too. whenOpen brings the open dialog into the state that is to be shown.
template<class D> DialogSample Sample(std::string variant = "", std::function<ContextOf<D>()> makeContext = nullptr,
                                      std::function<void(D&)> whenOpen = nullptr) {
    return {engine::TypeKey::Of<D>(), std::move(variant), [=] { return makeContext ? makeContext() : nullptr; },
            [=](ADialog& dialog) {
                if (whenOpen) whenOpen(dynamic_cast<D&>(dialog));
            }};
}

// Adds a topic's samples to the table.
struct DialogSamples {
    DialogSamples(std::initializer_list<DialogSample> samples) { All().insert(All().end(), samples); }

    static std::vector<DialogSample>& All() {
        static std::vector<DialogSample> all;
        return all;
    }
};

}
