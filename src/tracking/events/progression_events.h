#pragma once

namespace quintara::tracking {

// Sends the new level of a hero as "user_progress". For an unlocked skin, the level is 1.
void SendItemLevel(int definitionId, int level);

}
