#pragma once

namespace quintara::social {

class SocialFeedService;

// From now on, publishes what the player does and what may interest his friends: unlocks, ranks, clans, matches against
// friends.
void ObserveFeedEvents(SocialFeedService& feed);

}
