/*
 * Describes openings of the matchmaking dialog as named samples, each paired with a function that
 * builds the dialog's context. The contexts get the same kind of game mode and a controller that
 * reports no result, so the dialog stays in its search; what differs is the intro factory, its
 * subject and the slow flag. Some of the functions first create assets or change the local user
 * and the chat model, so they need the global context to be set up when they run.
 */
#include "ui/dialog_samples.h"

#include "engine/ui/image.h"
#include "engine/ui/sprites.h"
#include "player/game_state.h"
#include "player/shared/clan.h"
#include "player/shared/event_appearance.h"
#include "pvp/matchmaking/default_matchmaking_dialog.h"
#include "pvp/matchmaking/intro_factories.h"
#include "social/chat/chat_model.h"
#include "social/clans/log/clan_chat_service.h"

namespace quintara::pvp {
namespace {

// A search that never ends. The slow one also offers a bot.
class EndlessSearch : public IMatchmakingController {
public:
    explicit EndlessSearch(bool isSlow) : IMatchmakingController("Abortable", "Slow", "Bot"), isSlow(isSlow) {}

    // The callbacks are dropped unnamed, which is what keeps the search open: no match and no
    // failure can be reported through them.
    void StartMatchmaking(Callbacks) override {
        hasSlowConnection.SetValue(isSlow);
        isStrongBotMatchAvailable.SetValue(isSlow);
    }

private:
    const bool isSlow;
};

class SampleEventIcon : public player::AEventVisualFactoryDefinition {
    void Build(const player::EventAppearanceDefinition&, engine::SceneObject& anchor) const override {
        anchor.Add<engine::Image>().SetSprite(engine::LoadSprite("art/rewards/feature_events.svg"));
    }
};

const player::EventAppearanceDefinition& SampleEvent() {
    // The function returns a reference, so the definition and its icon factory are created in the
    // asset store; locals would be gone by the time the intro reads them.
    auto& appearance = engine::The<engine::Assets>().Create<player::EventAppearanceDefinition>();
    appearance.title.type = appearance.subtitle.type = ui::LocalizedTextDefinition::Type::Fixed;
    appearance.title.value = "Turning Tables";
    appearance.subtitle.value = "Each spell turns your grid";
    appearance.iconFactory = &engine::The<engine::Assets>().Create<SampleEventIcon>();
    return appearance;
}

// Callers name the factory and normally let Subject be deduced, so the subject arrives by value
// and is moved on.
template<class Factory, class Subject> auto SearchWithIntro(Subject subject, bool isSlow = false) {
    return std::make_shared<MatchmakingDialogContext>(match::GameModeBuilder(1, match::EMatchTypes::PvPMatch).Build(),
                                                      std::make_shared<EndlessSearch>(isSlow),
                                                      std::make_shared<Factory>(std::move(subject)));
}

auto RankedSearch(bool isSlow) {
    return SearchWithIntro<DefaultMatchmakingIntroFactory>(ui::LocalizedText("label_matchmaking_header_default"),
                                                           isSlow);
}

auto ChallengeOfAFriend() {
    const auto other = std::make_shared<player::Friend>("TAG");
    other->score.tag = "TAG";
    other->score.name.SetValue("Wilhelmina Waters");
    player::LocalUser().friends.Add(other);
    // The cast to a reference throws std::bad_cast if another implementation of the chat model is
    // registered. The status has to be filed under the tag of the friend added above.
    dynamic_cast<social::ChatModel&>(*core::GlobalContext::GetModel<social::IChatModel>())
        .SetFriendStatus("TAG", std::make_shared<player::FriendMatchmakingPlayerStatus>(""));
    return SearchWithIntro<FriendMatchmakingIntroFactory>("TAG");
}

auto ClanTraining() {
    return SearchWithIntro<ClanTrainingMatchmakingIntroFactory>(
        std::make_shared<player::Clan>(player::Clan{.name = "The Lantern Keepers", .icon = {.gradientId = 1}}));
}

const ui::DialogSamples matchmakingSamples = {
    ui::Sample<DefaultMatchmakingDialog>("", [] { return RankedSearch(false); }),
    ui::Sample<DefaultMatchmakingDialog>("SlowWithOffer", [] { return RankedSearch(true); }),
    ui::Sample<DefaultMatchmakingDialog>("Friend", ChallengeOfAFriend),
    ui::Sample<DefaultMatchmakingDialog>("AllFriends",
                                         [] { return SearchWithIntro<FriendMatchmakingIntroFactory>(""); }),
    ui::Sample<DefaultMatchmakingDialog>("Clan", ClanTraining),
    ui::Sample<DefaultMatchmakingDialog>(
        "Event",
        [] {
            // Subject is spelled out as a const reference because deduction would drop the
            // reference and copy the definition into the parameter.
            return SearchWithIntro<GameEventMatchmakingIntroFactory, const player::EventAppearanceDefinition&>(
                SampleEvent());
        }),
};

}
}
