#pragma once

#include <string>
#include <string_view>

#include "engine/scene_object.h"

namespace quintara::engine {

// Returns a template for a component that has no authored one. It is generated from the fields that the class
// describes:
//
//     Ref<Label> titleTxt            a text, which says "Title Txt" until the component sets it
//     Ref<Button> buyButton          a button
//     Ref<HeroWidget> hero           an object with that component, and with a view of its own made in the same way
//     Ref<SceneObject> iconContainer an object around the one for "icon"
//     Ref<PriceCell> cellTemplate    a template, because of its name
//
// The visual style defines what texts, buttons and so on look like. Its template for a class may contain an object with
// the tag "Content", to which the parts are added, and objects with the tag "Part", which are used for the first fields
// that they fit.
//
// A field stays empty, and is logged, if its class is abstract or would contain itself in this way.
SceneObject& GetPlainView(const Class& type);

std::string Caption(std::string_view name);  // "buyButton" as "Buy Button"

}
