/*
 * Ties the address, keys and certificate to their field names in client.json.
 */
#include "backend/shared/client_config.h"

namespace quintara::backend {

void ClientConfig::Describe(engine::Description<ClientConfig>& d) {
    d.Field<&ClientConfig::address>("address").Field<&ClientConfig::keys>("keys").Field<&ClientConfig::certificate>(
        "certificate");
}

}
