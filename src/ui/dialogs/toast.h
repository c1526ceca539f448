#pragma once

#include "engine/error.h"
#include "engine/signal.h"
#include "engine/ui/sprites.h"
#include "ui/localization/localized_text.h"

namespace quintara::ui {

struct ToastVO {
    explicit ToastVO(SharedText message) : message(std::move(message)) {
        if (!this->message) throw engine::MissingArgumentError("message");
    }

    SharedText message;
    engine::Sprite icon;  // optional
    engine::Color textColor;
};

// Shows a short message that disappears by itself. It replaces a toast with the same text.
class ShowToastSignal : public engine::Signal<ToastVO> {};

}
