/*
 * Three signals without code of their own: the template arguments fix what each one carries, and
 * the distinct types keep them apart for their listeners.
 */
#pragma once

#include <memory>

#include "engine/signal.h"
#include "player/shared/spell_sharing_data.h"

namespace quintara::player {
class Clan;
struct Reward;
}

namespace quintara::meta {

class SpellPointRequestStartedSignal
    : public engine::Signal<std::shared_ptr<player::Clan>, std::shared_ptr<match::SpellVO>> {};
class SpellPointRequestCollectedSignal
    : public engine::Signal<std::shared_ptr<match::SpellVO>, std::shared_ptr<player::Reward>> {};
class SpellPointsSharedSignal : public engine::Signal<player::SpellSharingData, std::shared_ptr<player::Reward>> {};

}
