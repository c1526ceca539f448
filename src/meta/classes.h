#pragma once

namespace quintara::meta {

void RegisterClasses();  // of all topics

// Each stands in the classes.cpp of its topic's folder.
void RegisterEventClasses();
void RegisterMenuClasses();
void RegisterProgressionClasses();
void RegisterRewardClasses();
void RegisterShopClasses();

}
