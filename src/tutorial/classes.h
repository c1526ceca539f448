/*
 * Declares the registration of the tutorial's classes; RegisterClasses also calls
 * RegisterLessonClasses.
 */
#pragma once

namespace quintara::tutorial {

void RegisterClasses();
void RegisterLessonClasses();

}
