#pragma once

namespace quintara::match {

// The classes that show a match and that data can name.
void RegisterViewClasses();  // calls the others

void RegisterArenaClasses();
void RegisterArenaProviders();
void RegisterCharacterClasses();
void RegisterEmoteClasses();
void RegisterGridViewClasses();
void RegisterInterfaceClasses();
void RegisterPresentationModules();

}
