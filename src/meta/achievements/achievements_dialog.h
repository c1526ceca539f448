#pragma once

#include "player/shared/player_stat_types.h"
#include "ui/dialogs/adialog.h"

namespace quintara::meta {

class PlayerStatListWidget;

// The achievements of the local player, where their rewards are collected.
class AchievementsDialog : public ui::ADialog {
public:
    struct Context : ui::DialogContext<AchievementsDialog> {
        explicit Context(player::EPlayerStatTypes focusedType) : focusedType(focusedType) {}

        player::EPlayerStatTypes focusedType;  // the list scrolls to it
    };

    static void Describe(engine::Description<AchievementsDialog>& d);

protected:
    void InitializeView() override;
    void OnContextChanged() override;
    void OnOpen() override;
    void OnClose() override;

private:
    void ApplyFocus();

    engine::Ref<PlayerStatListWidget> listWidget;
};

}
