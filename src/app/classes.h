#pragma once

namespace quintara::app {

void RegisterClasses();  // of all topics

// Each stands in the classes.cpp of its topic's folder.
void RegisterAssetClasses();
void RegisterContextClasses();
void RegisterServiceClasses();
void RegisterStartupClasses();

}
