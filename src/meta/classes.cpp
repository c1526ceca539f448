#include "meta/classes.h"

namespace quintara::meta {

void RegisterClasses() {
    RegisterEventClasses();
    RegisterMenuClasses();
    RegisterProgressionClasses();
    RegisterRewardClasses();
    RegisterShopClasses();
}

}
