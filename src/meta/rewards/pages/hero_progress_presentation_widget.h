#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/routine.h"
#include "player/shared/reward.h"
#include "toolbox/views/progress_bar.h"
#include "ui/localization/localized_text_component.h"
#include "ui/sound/audio_player_service.h"
#include "ui/widgets/awidget.h"

namespace quintara::player {
class CharacterDefinition;
}
namespace quintara::ui {
class AAudioProvider;
}

namespace quintara::meta {

class AsyncImage;
class BaseHeroUnlockWidget;
class ContinueOverlay;
class ShopOfferNotificationWidget;

// A progress bar towards the unlocking of a hero. It grows by the received runes, and pauses at each milestone to
// activate its widgets. It also shows whether the shop sells the hero. The animator has the bool "IsVisible" and the
// states "Hidden", "Show", "Idle" and "Hide".
class HeroProgressPresentationWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<HeroProgressPresentationWidget>& d);

    void StartPresentation(const player::HeroRunesReward& reward, engine::Callback<> finished);
    void Step();  // skips the intro or a part of the progress, or closes the presentation
    void CleanUp();

    // Returns whether the shop sells a hero. Developers can replace it.
    using ShopProvider = std::function<bool(const player::CharacterDefinition&)>;
    void SetShopProvider(ShopProvider value) { shopProvider = std::move(value); }

protected:
    void InitializeWidget() override;

private:
    enum class EState { Hidden, Show, Progress, Milestone, Idle, Hide };

    struct UnlockMilestone {
        static void Describe(engine::Description<UnlockMilestone>& d);

        float requiredProgress = 0;  // from 0 to 1
        std::vector<engine::Ref<BaseHeroUnlockWidget>> widgets;
    };
    struct LerpEntry {
        float startProgress, endProgress;
        const UnlockMilestone* milestone;  // the one that is reached at `endProgress`, or null
    };

    void PlanLerps(float from, float to, const player::CharacterDefinition& hero);
    void SetProgress(float progress);
    void ShowNextProgress();
    engine::Routine LerpProgress();
    void EndLerp();
    void OnUnlockWidgetShown();
    void OnHidden();
    void JumpToEndOf(std::string_view stateName);
    void Event_ShowShopWidget();  // called by the animator's intro

    float lerpDuration = 1;  // seconds between two milestones
    engine::Ref<toolbox::ProgressBar> unlockProgressBar;
    engine::Ref<ui::LocalizedTextComponent> unlockProgressTxt, receivedProgressTxt, heroNameTxt, heroSubtitleTxt;
    engine::Ref<AsyncImage> heroEmblem;
    std::vector<UnlockMilestone> milestones;  // in ascending order
    engine::Ref<engine::Animator> animator;
    engine::Ref<ContinueOverlay> continueOverlay;
    const ui::AAudioProvider* progressLerpAudio = nullptr;
    engine::Ref<ShopOfferNotificationWidget> shopWidget;
    engine::Ref<engine::SceneObject> additionalShopVisuals;

    ShopProvider shopProvider;
    EState state = EState::Hidden;
    std::deque<LerpEntry> lerps;  // the first one is running
    std::size_t remainingUnlockWidgets = 0;
    float totalProgress = 0;
    bool introSkipped = false;
    bool isSoldInShop = false;
    engine::Callback<> finishedCallback;
    ui::AudioPlayerHandle lerpAudioHandle;
};

}
