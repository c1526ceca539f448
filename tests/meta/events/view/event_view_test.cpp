/*
 * Shows the views of game events in a simulated world and reads back what the player would see,
 * mostly as label texts. Animated views are judged after a given number of frames, at 60 to the
 * second, so a test can look at them on their way or at rest. Dialogs are opened through the
 * dialog service, while single widgets are instantiated from their templates. When a test ends,
 * the fixture also checks that no exception was recorded.
 */
#include <gmock/gmock.h>

#include "app/services/run_faults.h"
#include "engine/scenes.h"
#include "engine/test_world.h"
#include "engine/ui/image.h"
#include "engine/ui/input/button.h"
#include "engine/ui/label.h"
#include "game_classes.h"
#include "meta/events/view/character_generator.h"
#include "meta/events/view/event_dialog.h"
#include "meta/events/view/event_sample.h"
#include "meta/events/view/event_team_widget.h"
#include "meta/events/view/game_event_widget.h"
#include "meta/events/view/reward_journey_widget.h"
#include "player/game_state.h"
#include "player/shared/friend.h"
#include "player/user.h"
#include "ui/dialogs/dialog_controller.h"

namespace quintara::meta {
namespace {

using engine::The;

class EventViewTest : public testing::Test {
protected:
    EventViewTest() {
        // The classes have to be known before the scene and the templates that consist of them are
        // loaded. The frames afterwards let the dialog scene get ready.
        RegisterGameClasses();
        The<engine::SceneSystem>().Load("Dialogs");
        world.Frames(3);
    }
    ~EventViewTest() override { EXPECT_THAT(faults.Exceptions(), testing::IsEmpty()); }

    template<class T> T& Show(const std::string& name) {
        auto& original = The<engine::Assets>().LoadTemplate("events/" + name);
        T& widget = *engine::Instantiate(original).GetBelow<T>();
        // No dialog does this for a widget that is shown by itself.
        widget.Initialize();
        return widget;
    }
    static std::string TextOf(const engine::Component& view, const char* path) {
        return engine::Ref(view.Object().Find(path))->Get<engine::Label>()->Text();
    }

    // The world comes before the record of faults, so it is created first and is still there when
    // the destructor reads that record.
    TestWorld world;
    app::RunFaults faults;
};

TEST_F(EventViewTest, WalksFromWhatThePlayerSawToWhatIsNow) {
    const SharedEvent event = SampleGameEvent(1, {.score = 12});
    GameEvent& gameEvent = *GameEventOf(*event);
    // Setting the state alone tells no view; the signal makes an open dialog look at the new
    // score.
    const auto score = [&](int value) {
        gameEvent.SetState({.score = value});
        core::GlobalContext::GetSignal<GameEventUpdatedSignal>().Dispatch(event);
    };
    const auto dialogs = core::GlobalContext::GetService<ui::DialogControllerService>();
    ui::OpenDialog(std::make_shared<EventDialogContext>(event));
    world.Frames(60);
    const engine::Component& view =
        *dialogs->Controller()->GetDialog<EventDialog>(false)->Object().GetBelow<GameEventWidget>();
    const auto shown = [&] {
        return TextOf(view, "Body/Column/Level/Score/Level/Number") + ": " +
               TextOf(view, "Body/Column/Level/Score/Bar/Numbers");
    };
    EXPECT_EQ(shown(), "1: 12 / 30");

    // 92 points are 30 + 50 + 12, the third level. Half a second later the view must still be
    // climbing through the first.
    score(92);  // beyond 30 and 50 points
    world.Frames(30);
    EXPECT_EQ(shown().substr(0, 2), "1:");
    score(100);  // comes while the view is on its way, and waits
    world.Frames(60 * 20);
    // After the walk only the latest score counts: 100 - 80 = 20 of the 70 points of the third
    // level.
    EXPECT_EQ(shown(), "3: 20 / 70");

    ui::DialogController& controller = *dialogs->Controller();
    controller.CloseAllDialogs();
    // This point arrives while no dialog is open, so the next one has a step to show.
    score(101);
    ui::OpenDialog(std::make_shared<EventDialogContext>(event));
    world.Frames(5);
    EXPECT_EQ(shown(), "3: 20 / 70") << "It begins with what was seen";
    world.Frames(60 * 3);
    EXPECT_EQ(shown(), "3: 21 / 70");

    auto& widget = *dialogs->Controller()->GetDialog<EventDialog>(false)->Object().GetBelow<GameEventWidget>();
    // The second argument is the state to start from, here 12 points, which sends the view on its
    // way again. The call with null below shows 130 points at once, 130 - 80 = 50, and the old
    // walk must not go on from there.
    widget.SetEvent(event, gameEvent.MakeState({.score = 12}));
    world.Frames(30);
    gameEvent.SetState({.score = 130});
    widget.SetEvent(event, nullptr);
    world.Frames(60 * 20);
    EXPECT_EQ(shown(), "3: 50 / 70") << "what is shown at once ends the way there";

    score(3000);
    world.Frames(60 * 30);
    EXPECT_EQ(shown(), "5: 110 / 110") << "the last level is full, however much comes in";
}

TEST_F(EventViewTest, BeginsNoMatchThatWouldOutlastTheEvent) {
    // The event has 302 seconds left. After one second a match still fits in; after four more,
    // with about 297 left, the button must be off.
    ui::OpenDialog(std::make_shared<EventDialogContext>(SampleGameEvent(7, {.limitation = {{"lives", "3"}}}, 302)));
    const auto canPlay = [&](int seconds) {
        world.Frames(60 * seconds);
        const auto* const dialog =
            core::GlobalContext::GetService<ui::DialogControllerService>()->Controller()->GetForegroundDialog();
        return engine::Ref(dialog->Object().GetBelow<GameEventWidget>())
            ->Object()
            .Find("Body/Column/Footer/Play area/Play")
            ->Get<engine::Button>()
            ->IsInteractable();
    };
    EXPECT_TRUE(canPlay(1));
    EXPECT_FALSE(canPlay(4));
}

TEST_F(EventViewTest, TheListOfRewardsHasAGapBehindEachLevel) {
    auto& widget = Show<RewardJourneyWidget>("widgets/journey");
    auto journey = std::make_shared<RewardJourney>();
    // Two rewards take cells 0 and 1 and cell 2 is the gap; three more take 3 to 5, with a gap at
    // 6, so the last level starts at 7. Levels outside the journey give -1.
    for (const int rewardCount : {2, 3, 1}) {
        const int index = static_cast<int>(journey->levels.size());
        journey->levels.push_back({.index = index, .rewards = std::vector<EventReward>(rewardCount)});
    }
    widget.BuildJourney(journey, false);
    struct {
        player::RewardId id;
        int cell;
    } cases[] = {{{0, 0}, 0}, {{0, 1}, 1}, {{1, 0}, 3}, {{2, 0}, 7}, {{3, 0}, -1}, {{-1, 0}, -1}};
    for (const auto& c : cases) EXPECT_EQ(widget.GetRewardCellIndex(c.id), c.cell);
}

TEST_F(EventViewTest, ASeedAlwaysGivesTheSameCharacter) {
    auto& widget = Show<CharacterGeneratorWidget>("visuals/celestial_layer");
    const auto generate = [&](int seed) {
        widget.GenerateCharacter(seed);
        // The pictures load over several frames, so they are compared only after a second.
        world.Frames(60);
        std::vector<const engine::Picture*> parts;
        for (const auto* image : widget.Object().GetAllBelow<engine::Image>())
            parts.push_back(image->GetSprite().picture.get());
        return parts;
    };
    const auto character = generate(582);
    EXPECT_EQ(character.size(), 10u);
    EXPECT_NE(generate(1), character);
    // The next call comes before the parts of this one have arrived, and late ones must not slip
    // into the character that was asked for last.
    widget.GenerateCharacter(2);
    EXPECT_EQ(generate(582), character) << "Parts of another one were still loading";
}

TEST_F(EventViewTest, RanksTheTeamAndThenListsWhoIsNotInIt) {
    auto& widget = Show<EventTeamWidget>("widgets/team");
    // The friends cover three cases: "b" has a score in the team, "NEW" is in it without a score,
    // and "OUT" is not in it. Their names differ from those in the team's record, which shows
    // where a row got its name.
    for (const char* const tag : {"b", "OUT", "NEW"}) {
        const auto other = std::make_shared<player::Friend>(tag);
        other->score.tag = tag;
        other->score.name.SetValue(std::string("now ") + tag);
        player::LocalUser().friends.Add(other);
    }
    widget.SetTeamType(ETeamType::FRIENDS);
    widget.SetMembers("ME", {.members = {{"b", "once b", 5}, {"ME", "me", 5}, {"TOP", "top", 9}},
                             .memberTags = {"b", "ME", "TOP", "NEW", "GONE"}});
    const auto rows = [&] {
        std::string text;
        for (const auto& row : widget.Object().GetBelow<PlayerRankingWidget>()->Entries())
            text += std::to_string(row->rank) + " " + row->name + (row->isLocalPlayer ? "!" : "") + ", ";
        return text;
    };
    // At 5 points each, the player ranks before "b" although "b" comes first in the record. "NEW"
    // follows without a score, "OUT" gets rank 0, and "GONE" is left out because neither a score
    // nor a friend tells its name.
    EXPECT_EQ(rows(), "1 top, 2 me!, 3 now b, 4 now NEW, 0 now OUT, ");

    widget.SetTeamType(ETeamType::GLOBAL);
    // The player's own record carries the rank 77, which is shown instead of his place in the
    // list. Friends are not added here, and "b" keeps the name from the record.
    widget.SetMembers("ME", {.members = {{"TOP", "top", 9}, {"b", "b", 8}, {"ME", "me", 5, 77}}});
    EXPECT_EQ(rows(), "1 top, 2 b, 77 me!, ") << "only the best are listed with him";
}

}
}
