#pragma once

namespace quintara {

// Everything that the game's own files can name.
void RegisterGameClasses();

}
