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
    engine::Sprite icon;  // may be none
    engine::Color textColor;
};

// A short message that goes by itself. One with the same text takes the place of the first.
class ShowToastSignal : public engine::Signal<ToastVO> {};

}
