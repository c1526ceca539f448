#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/messaging/promise_listener.h"
#include "engine/animation/animator.h"
#include "engine/ui/image.h"
#include "meta/rewards/reward_widget.h"
#include "social/player_score.h"
#include "ui/dialogs/adialog.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::ui {
class ClickablePanel;
}

namespace quintara::meta {

class ContinueOverlay;
struct Event;
struct EventAppearanceDefinition;
class RewardsDialog;

enum class ERewardIntroType {
    Default,
    Quest,
    SpellBook,
    ComplexShopPack,
    Emote,
    EventPass,
    FriendBonus,
    InstantMapReward,
    KeyPack,
    Opponent,
    Season,
    Shop,
    SpellPoints,
    WinCount,
    Spellbook_Event,
    Spellbook_Astronomical,
    GameEvent,
};

// Names the intro that plays while the dialog waits for its reward.
class IRewardIntroFactory {
public:
    virtual ~IRewardIntroFactory() = default;
};

struct SimpleRewardIntroFactory : IRewardIntroFactory {
    explicit SimpleRewardIntroFactory(ERewardIntroType type, std::string titleKey = "")
        : type(type),
          titleKey(std::move(titleKey)) {}

    ERewardIntroType type;
    std::string titleKey;  // what the reward is called; empty: as all of its type
};

struct SeasonRewardIntroFactory : SimpleRewardIntroFactory {
    SeasonRewardIntroFactory(std::shared_ptr<Event> season, std::optional<social::SeasonResult> result,
                             std::string titleKey)
        : SimpleRewardIntroFactory(ERewardIntroType::Season, std::move(titleKey)),
          season(std::move(season)),
          result(std::move(result)) {}

    std::shared_ptr<Event> season;
    std::optional<social::SeasonResult> result;  // the player's own
};

struct GameEventRewardIntroFactory : IRewardIntroFactory {
    explicit GameEventRewardIntroFactory(const EventAppearanceDefinition& appearance) : appearance(&appearance) {}

    const EventAppearanceDefinition* appearance;
};

// The dialog opens at once, shows the reward when the promise resolves, and closes when it is rejected.
struct RewardsDialogContext : ui::DialogContext<RewardsDialog> {
    std::shared_ptr<IRewardIntroFactory> introFactory;  // null: no intro
    engine::Promise<std::shared_ptr<Reward>> rewardPromise;
    engine::Callback<> presentationFinishedCallback;  // after the last widget
    engine::Callback<> dialogClosedCallback;          // however it ends
    bool closeAutomatically = true;
};

// Presents a reward: a closed chest while the reward is on its way, then the reward's widgets one after the other.
// Neither a tap nor the back key closes it, except when the reward is overdue.
class RewardsDialog : public ui::ADialog, public IRewardPresentationListener {
public:
    static void Describe(engine::Description<RewardsDialog>& d);

    ERewardPresentationStates PresentationState() const { return presentationState; }
    void SetState(ERewardPresentationStates value) override;

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;
    void OnBackButtonPressed() override { Step(); }

private:
    struct Chest {
        static void Describe(engine::Description<Chest>& d);
        engine::Sprite closed, open;
    };

    void ApplyContext();
    void ShowIntro(const IRewardIntroFactory* factory);
    engine::Routine AwaitReward();
    void OnRewardsReceived(const std::shared_ptr<Reward>& reward);
    void OnRewardReceivingFailed(const std::exception& failure);
    void AddSequence(const std::shared_ptr<Reward>& reward, const RewardWidget& original);
    void ClearSequence();
    void ShowNextReward();
    void Step();

    engine::Ref<engine::Animator> chestAnimator;  // has the bool "IsOpen"
    engine::Ref<engine::Image> closedChest, openChest;
    engine::Ref<ui::LocalizedTextComponent> titleTxt;
    engine::Ref<ui::ClickablePanel> clickArea;
    engine::Ref<ContinueOverlay> overdueOverlay;
    engine::Ref<engine::SceneObject> rewardWidgetContainer;
    engine::Ref<RewardWidget> listWidgetTemplate;
    std::map<std::string, std::string> titlesByIntroType;  // "Default" stands for the types that it lacks
    std::map<std::string, Chest> chestsByTitle;            // the title of "Default" stands for those that it lacks
    float introDuration = 0.7f, overdueAfter = 6;          // in seconds

    std::vector<engine::Ref<RewardWidget>> sequence;
    engine::Ref<RewardWidget> currentRewardWidget;
    std::size_t nextRewardWidgetIndex = 0;
    bool rewardsReceived = false, introFinished = false, isOverdue = false, closeAfterPresentation = true;
    engine::Callback<> presentationFinishedCallback, dialogClosedCallback;
    std::optional<core::PromiseListener<std::shared_ptr<Reward>>> rewardListener;
    ERewardPresentationStates presentationState = ERewardPresentationStates::Intro;
};

}
