/*
 * Declares the function that registers the cheats' classes.
 */
#pragma once

namespace quintara::cheats {

void RegisterClasses();

}
