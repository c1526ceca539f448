#pragma once

namespace quintara::backend {

// Makes this folder's configuration entries known to data and to the core context.
void RegisterClasses();

}
