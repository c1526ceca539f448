#pragma once

#include "engine/animation/animator.h"
#include "ui/dialogs/notification_badges.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

// Shows the number of finished quests, or of running ones if none is finished.
class QuestCollectButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<QuestCollectButton>& d);
    void SetQuestCount(int totalCount, int finishedCount);

private:
    engine::Ref<ui::LocalizedTextComponent> amountTxt;
    engine::Ref<engine::Animator> animator;
};

class SocialButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<SocialButton>& d);

    void SetNotification(int notificationCount);
    void ShowActivity();  // wiggles, at most once per `minDelayBetweenActivity`

protected:
    void InitializeWidget() override;

private:
    engine::Ref<ui::NotificationBadge> notificationBadge;
    engine::Ref<engine::Animator> animator;
    float minDelayBetweenActivity = 5;  // in seconds

    double lastShownActivity = 0;  // in game time
};

class RankingButton : public ui::BaseButton {
public:
    static void Describe(engine::Description<RankingButton>& d);
    void SetNotification(int notificationCount);

protected:
    void InitializeWidget() override;

private:
    engine::Ref<engine::SceneObject> notificationBadge;
    engine::Ref<ui::LocalizedTextComponent> notificationTxt;
};

// The play button. Its authored click calls MapTabPanel::UserActionPlay.
class StartMatchWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<StartMatchWidget>& d);
    void SetBossAvailable(bool isAvailable);

private:
    engine::Ref<engine::SceneObject> normalVisuals, bossVisuals;
};

}
