#pragma once

#include <memory>
#include <string>

#include "engine/callback.h"
#include "engine/signal.h"

namespace quintara::player {
class Clan;
class ClanMember;
}

namespace quintara::social {

enum class EClanLogEvents;

struct ShowClanData {
    std::string tag;
    std::string joinToken;          // may be empty
    engine::Callback<> onAnswered;  // called when the clan, or the reason why it cannot be shown, is open
};

class ShowClanDetailsSignal : public engine::Signal<ShowClanData> {};
void ShowClanDetailsCommand(const ShowClanData& data);  // fetches the clan first if necessary

class ClanCreatedSignal : public engine::Signal<std::shared_ptr<const player::Clan>> {
};                                                                                       // followed by ClanJoinedSignal
class ClanJoinedSignal : public engine::Signal<std::shared_ptr<const player::Clan>> {};  // also after founding one
class ClanLeftSignal : public engine::Signal<std::shared_ptr<const player::Clan>> {};    // also after being removed
class KickedFromClanSignal : public engine::Signal<> {};

// The local player has changed a member's level, or removed a member.
class ClanMemberLevelChangedSignal : public engine::Signal<std::shared_ptr<const player::Clan>,
                                                           std::shared_ptr<const player::ClanMember>, EClanLogEvents> {
};
class ClanMemberRemovedSignal
    : public engine::Signal<std::shared_ptr<const player::Clan>, std::shared_ptr<const player::ClanMember>> {};

}
