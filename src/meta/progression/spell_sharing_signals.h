#pragma once

#include <memory>

#include "engine/signal.h"
#include "meta/progression/spell_sharing_data.h"

namespace quintara::player {
class Clan;
}

namespace quintara::meta {

struct Reward;

class SpellPointRequestStartedSignal
    : public engine::Signal<std::shared_ptr<player::Clan>, std::shared_ptr<match::SpellVO>> {};
class SpellPointRequestCollectedSignal
    : public engine::Signal<std::shared_ptr<match::SpellVO>, std::shared_ptr<Reward>> {};
class SpellPointsSharedSignal : public engine::Signal<SpellSharingData, std::shared_ptr<Reward>> {};

}
