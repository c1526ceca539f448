/*
 * Declares the function that registers the account classes with the engine.
 */
#pragma once

namespace quintara::account {

void RegisterClasses();

}
