/*
 * Declares the model through which other code asks whether the game is in the background.
 */
#pragma once

#include "core/messaging/binding.h"
#include "engine/callback.h"
#include "engine/ref.h"

namespace quintara::app {

class IApplicationState : public core::IModel {
public:
    virtual bool IsInBackground() const = 0;
};

}
