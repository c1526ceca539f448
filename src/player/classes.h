#pragma once

namespace quintara::player {

void RegisterClasses();  // calls the functions below

// Defined in the classes.cpp of each topic's folder.
void RegisterProgressClasses();

}
