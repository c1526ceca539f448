#pragma once

namespace quintara::backend {

// Registers the configuration entries of this folder.
void RegisterClasses();

}
