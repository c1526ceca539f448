/*
 * Declares the one call that registers the PvP match classes.
 */
#pragma once

namespace quintara::pvp {

void RegisterMatchClasses();

}
