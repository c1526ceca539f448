/*
 * Declares the single call that registers this module's classes.
 */
#pragma once

namespace quintara::social {

void RegisterClasses();

}
