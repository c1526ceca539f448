/*
 * Ties both members of a configuration entry to their field names.
 */
#include "backend/shared/backend_config.h"

namespace quintara::backend {

using engine::Description;

void BackendConfig::Describe(Description<BackendConfig>& d) {
    d.Field<&BackendConfig::key>("key").Field<&BackendConfig::value>("value");
}

}
