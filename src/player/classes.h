#pragma once

namespace quintara::player {

void RegisterClasses();  // of all topics

// Each stands in the classes.cpp of its topic's folder.
void RegisterAccountClasses();
void RegisterProgressClasses();

}
