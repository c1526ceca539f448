#pragma once

namespace quintara::pvp {

void RegisterConnectionClasses();  // including those of pvp/connection

}
