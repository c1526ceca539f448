#pragma once

namespace quintara::toolbox {

// Registers this folder's classes that data can name.
void RegisterClasses();

}
