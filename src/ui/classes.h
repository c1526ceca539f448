#pragma once

namespace quintara::ui {

// Registers this folder's classes that data can name.
void RegisterClasses();

}
