#pragma once

namespace quintara::meta {

void RegisterClasses();  // of all topics

// Each stands in the classes.cpp of its topic's folder.
void RegisterAchievementClasses();
void RegisterAreaWorldClasses();
void RegisterEventClasses();
void RegisterEventViewClasses();
void RegisterMapClasses();
void RegisterMatchResultClasses();
void RegisterMenuClasses();
void RegisterNotificationClasses();
void RegisterProfileClasses();
void RegisterProgressionClasses();
void RegisterRewardClasses();
void RegisterSeasonClasses();
void RegisterSettingsClasses();
void RegisterShopClasses();
void RegisterWidgetClasses();

}
