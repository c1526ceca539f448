#pragma once

namespace quintara::app {

void RegisterClasses();

}
