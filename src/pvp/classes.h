/*
 * Declares the single function that registers the pvp classes.
 */
#pragma once

namespace quintara::pvp {

void RegisterClasses();

}
