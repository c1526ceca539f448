#pragma once

namespace quintara::match {

// The classes of this folder that data can name.
void RegisterPlayerClasses();

}
