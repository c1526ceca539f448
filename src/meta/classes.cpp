#include "meta/classes.h"

namespace quintara::meta {

void RegisterClasses() {
    RegisterAreaWorldClasses();
    RegisterEventClasses();
    RegisterEventViewClasses();
    RegisterMapTabClasses();
    RegisterMatchResultClasses();
    RegisterMenuClasses();
    RegisterProfileClasses();
    RegisterProgressionClasses();
    RegisterRewardClasses();
    RegisterShopClasses();
    RegisterWidgetClasses();
}

}
