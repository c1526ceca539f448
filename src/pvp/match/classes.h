#pragma once

namespace quintara::pvp {

void RegisterConnectionClasses();  // those of pvp/connection, too

}
