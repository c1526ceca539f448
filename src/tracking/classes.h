/*
 * Declares the call that registers the config entries of the tracking services.
 */
#pragma once

namespace quintara::tracking {

void RegisterClasses();

}
