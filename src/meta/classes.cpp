/*
 * Registers the engine classes of all topics in one call, so a new topic needs its function
 * declared in the header and called here.
 */
#include "meta/classes.h"

namespace quintara::meta {

void RegisterClasses() {
    RegisterAchievementClasses();
    RegisterAreaWorldClasses();
    RegisterEventClasses();
    RegisterEventViewClasses();
    RegisterMapClasses();
    RegisterMatchResultClasses();
    RegisterMenuClasses();
    RegisterNotificationClasses();
    RegisterProfileClasses();
    RegisterProgressionClasses();
    RegisterRewardClasses();
    RegisterSeasonClasses();
    RegisterSettingsClasses();
    RegisterShopClasses();
    RegisterWidgetClasses();
}

}
