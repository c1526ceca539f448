#pragma once

namespace quintara::tracking {

// Sends the new level of a hero, or 1 for a skin that was unlocked, as "user_progress".
void SendItemLevel(int definitionId, int level);

}
