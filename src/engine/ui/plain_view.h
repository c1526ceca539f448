#pragma once

#include <string>
#include <string_view>

#include "engine/scene_object.h"

namespace quintara::engine {

// A template for a component that nobody has authored one for, made from the fields that its class describes:
//
//     Ref<Label> titleTxt            a text, which says "Title Txt" until the component sets it
//     Ref<Button> buyButton          a button
//     Ref<HeroWidget> hero           an object with that component, and with a view of its own made in the same way
//     Ref<SceneObject> iconContainer an object around the one for "icon"
//     Ref<PriceCell> cellTemplate    a template, because of its name
//
// The visual style says what texts, buttons and the like look like. A template that it gives to a kind of views may
// hold an object with the tag "Content", which then takes the parts, and objects with the tag "Part", which become
// those of the first fields that they fit.
//
// Each class is made once on the way down. Fields stay empty, with a line in the log, when they lead to an abstract
// class, or to one that contains them.
SceneObject& GetPlainView(const Class& type);

std::string Caption(std::string_view name);  // "buyButton" as "Buy Button"

}
