#pragma once

namespace quintara::player {

void RegisterClasses();

}
