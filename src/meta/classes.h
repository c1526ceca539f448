#pragma once

namespace quintara::meta {

void RegisterClasses();

}
