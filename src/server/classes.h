/*
 * Declares the function that makes the server's definition classes known.
 */
#pragma once

namespace quintara::server {

void RegisterClasses();

}
