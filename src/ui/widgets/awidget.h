#pragma once

#include "toolbox/scene/awidget.h"

// The toolbox defines the base of widgets, because the cells of its lists derive from it. Screens know it by this name.
namespace quintara::ui {

using toolbox::AWidget;
using toolbox::CallHook;

}
