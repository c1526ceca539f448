/*
 * Declares the call that registers the matchmaking classes.
 */
#pragma once

namespace quintara::pvp {

void RegisterMatchmakingClasses();

}
