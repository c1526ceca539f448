#pragma once

#include "toolbox/scene/awidget.h"

// The base of widgets is defined in the toolbox, because the cells of its lists derive from it. Screens use these
// names.
namespace quintara::ui {

using toolbox::AWidget;
using toolbox::CallHook;

}
