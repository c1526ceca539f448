#pragma once

namespace quintara::app {

void RegisterClasses();  // registers the classes of all topics

// Each is defined in the classes.cpp of its topic's folder.
void RegisterAssetClasses();
void RegisterContextClasses();

}
