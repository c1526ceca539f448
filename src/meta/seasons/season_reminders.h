#pragma once

#include "core/messaging/command.h"
#include "engine/time.h"

namespace quintara::meta {

// Reminds a player in the endgame a week and a day before the season ends, and of its reward afterwards.
class AddPushNotification_SeasonEnd : public core::ICommand<> {
public:
    void Execute() override;
};
class RemovePushNotification_SeasonEnd : public core::ICommand<engine::TimeSpan> {
public:
    void Execute(engine::TimeSpan) override;
};

}
