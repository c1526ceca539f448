/*
 * Declares the single call that registers the startup folder's classes.
 */
#pragma once

namespace quintara::startup {

void RegisterClasses();

}
