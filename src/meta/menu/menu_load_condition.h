#pragma once

#include "core/common/conditions.h"

namespace quintara::meta {

// The menu can be shown once the main dialog is open and its map has loaded what is in view.
class MenuLoadCondition : public core::ICondition {
public:
    bool IsFullfilled() const override;
};

}
