/*
 * Gives the four shared keys the names under which their description knows them.
 */
#include "backend/shared/keys.h"

namespace quintara::backend {

void Keys::Describe(engine::Description<Keys>& d) {
    d.Field<&Keys::envelope>("envelope")
        .Field<&Keys::roomEvents>("roomEvents")
        .Field<&Keys::api>("api")
        .Field<&Keys::store>("store");
}

}
