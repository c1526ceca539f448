/*
 * Plays a real emote from the game's assets and measures when its end callback comes, then sends
 * emotes through the match signals and records which are shown. The first test counts simulated
 * frames, the second writes a plus or minus for each display signal, so both compare what can be
 * seen from outside. The cases of a table share one emote or one service, so their order matters.
 */
#include <gmock/gmock.h>

#include "match/players/match_emotes.h"
#include "match/view/arena/emote_player.h"
#include "match/view/arena_match.h"

namespace quintara::match {
namespace {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;

// The idle animation takes a second, showing and hiding it half of one.
TEST(Emotes, TellWhenTheyAreOver) {
    TestWorld world;
    RegisterGameClasses();
    auto& emote = *Instantiate(engine::The<engine::Assets>().LoadTemplate("emotes/hello_view")).Get<EmotePlayer>();
    int ends = 0;
    const auto end = engine::Bind(&emote, [&] { ++ends; });
    const struct {
        const char* what;
        bool isStill;
        std::function<void()> play;
        double seconds;  // above 10: never
    } cases[] = {
        {"once more", false, [&] { emote.PlayLoops(1, end); }, 2.5},
        {"for a time", false, [&] { emote.PlayDuration(2.5f, end); }, 3.5},
        {"for no time", false, [&] { emote.PlayDuration(0, end); }, 11},
        {"in place", true, [&] { emote.PlayLoops(1, end); }, 2},
        {"again, while the last one hides", false,
         [&] {
             // The 84 frames are 1.4 seconds, so the first run is still hiding when the second
             // begins. Only the second has a callback, and its time counts from the moment play()
             // returns.
             emote.PlayLoops(0);
             world.Frames(84);
             emote.PlayLoops(0, end);
         },
         1.5},
        {"hidden early", false,
         [&] {
             emote.PlayLoops(5, end);
             world.Frames(30);
             emote.Hide(false);
         },
         1.2},
    };
    // The loop count means repeats: 1 gives two rounds of a second, hence 2 seconds in place and
    // 2.5 with the transition.
    for (const auto& c : cases) {
        emote.Init(c.isStill);
        ends = 0;
        c.play();
        double seconds = 0;
        // A case that never ends leaves this loop at 10 seconds, so its 11 is capped to 10 below.
        for (; ends == 0 && seconds < 10; seconds += 1.0 / 60) world.Frames(1);
        EXPECT_NEAR(seconds, std::min(c.seconds, 10.0), 0.1) << c.what;
        // Two more seconds would bring to light a callback that comes twice.
        world.Frames(120);
        EXPECT_LE(ends, 1) << c.what;
    }
}

TEST(Emotes, OfPeersAreCheckedAndCounted) {
    ArenaMatch match;
    Instantiate(engine::The<engine::Assets>().LoadTemplate("match/view/emotes/manager"));
    GetSignal<ShowMatchEmoteSignal>().Dispatch({match.opponent, 1, true});  // as a replay may, before the first frame
    match.Seconds(0.1);
    const auto service = GetService<MatchEmoteService>();
    service->maxEmoteCount = 2;
    std::string shown;
    GetSignal<ShowMatchEmoteSignal>().AddListener([&](MatchEmoteVO emote) { shown += emote.display ? "+" : "-"; });
    const int me = match.me->MatchPlayerId(), peer = match.opponent->MatchPlayerId();
    const struct {
        const char* what;
        int sender, player, emote;
        const char* shown;
    } cases[] = {
        {"one of his", peer, peer, 1, "+"},     {"in my name", peer, me, 1, ""},      {"in his name", 7, peer, 1, ""},
        {"an unknown one", peer, peer, 99, ""}, {"the last one", peer, peer, 2, "+"}, {"too many", peer, peer, 1, "-"},
    };
    // With a limit of 2, the refused emotes must not count: "the last one" is still shown as the
    // second, and only the next is turned down with a minus.
    for (const auto& c : cases) {
        shown.clear();
        GetSignal<MatchEmoteReceivedSignal>().Dispatch(c.sender, c.player, c.emote);
        EXPECT_EQ(shown, c.shown) << c.what;
    }
    shown.clear();
    for (int i = 0; i < 1000; ++i) GetSignal<MatchEmoteReceivedSignal>().Dispatch(peer, peer, 1);
    EXPECT_LT(shown.size(), 60);  // each is written into the replay

    shown.clear();
    // The peer has used up his limit by now, which must not hold back the player's own emote.
    GetSignal<RequestMatchEmoteSignal>().Dispatch(1);
    service->SetEmotesVisible(false);
    GetSignal<RequestMatchEmoteSignal>().Dispatch(1);
    EXPECT_EQ(shown, "+-");
}

}
}
