#pragma once

namespace quintara::core {

// Registers this folder's classes that data can name.
void RegisterClasses();

}
