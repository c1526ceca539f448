#pragma once

namespace quintara::social {

class SocialFeedService;

// Publishes from now on what the player does and friends like to know: unlocks, ranks, clans, matches against friends.
void ObserveFeedEvents(SocialFeedService& feed);

}
