#pragma once

#include <memory>
#include <string>

#include "engine/signal.h"

namespace quintara::social {

class Clan;
class ClanMember;
enum class EClanLogEvents;

struct ShowClanData {
    std::string tag;
    std::string joinToken;  // may be empty
};

class ShowClanDetailsSignal : public engine::Signal<ShowClanData> {};
void ShowClanDetailsCommand(const ShowClanData& data);  // opens the details, and gets the clan first if need be

class ClanCreatedSignal : public engine::Signal<std::shared_ptr<const Clan>> {};  // ClanJoinedSignal follows
class ClanJoinedSignal : public engine::Signal<std::shared_ptr<const Clan>> {};   // also when the player has founded it
class ClanLeftSignal : public engine::Signal<std::shared_ptr<const Clan>> {};     // also when the player was removed
class KickedFromClanSignal : public engine::Signal<> {};

// The player has changed a member's level, or removed one.
class ClanMemberLevelChangedSignal
    : public engine::Signal<std::shared_ptr<const Clan>, std::shared_ptr<const ClanMember>, EClanLogEvents> {};
class ClanMemberRemovedSignal : public engine::Signal<std::shared_ptr<const Clan>, std::shared_ptr<const ClanMember>> {
};

}
