#pragma once

namespace quintara::match {

void RegisterClasses();  // of all folders of the match

}
