/*
 * Builds the one route table, which fills its own list meanwhile.
 */
#include "backend/shared/routes.h"

namespace quintara::backend {

const Routes routes;

}
