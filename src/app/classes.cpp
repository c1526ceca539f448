/*
 * Runs the registration function of each topic; a new topic needs its call here.
 */
#include "app/classes.h"

namespace quintara::app {

void RegisterClasses() {
    RegisterAssetClasses();
    RegisterContextClasses();
}

}
