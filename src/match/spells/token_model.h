#pragma once

#include <vector>

#include "core/messaging/binding.h"
#include "engine/signal.h"
#include "match/grid/grid_entry_attachments.h"

namespace quintara::match {

// The tokens on all grids, in the order of spawning.
class TokenModel : public core::IModel {
public:
    bool UpdateTokens() const { return updateTokens; }  // whether lifetimes count down
    int TokenCount() const { return static_cast<int>(tokens.size()); }

    std::vector<TokenEntryAttachment*> tokens;
    core::AnchoredBool updateTokens{true};
};

class TokenService : public core::AModelService<TokenModel, const TokenModel> {
public:
    using AModelService::AModelService;

    bool IsTokenAlive(const TokenEntryAttachment* token) const;
    int GetTokenCount(const QuintaraPlayer* gridOwner, const TokenDefinition* definition = nullptr) const;  // null: any
    int GetTimedTokenCount(const GameGrid& grid) const;  // tokens whose lifetime is counting down
};

class RegisterTokenSignal : public engine::Signal<TokenEntryAttachment*> {};
class UnregisterTokenSignal : public engine::Signal<TokenEntryAttachment*> {};
class ResetTokenTimerSignal : public engine::Signal<TokenEntryAttachment*> {};
// Updates are off while any anchor has disabled them.
class SetTokenUpdateEnabledSignal : public engine::Signal<const engine::Living&, bool> {};
class TokenUpdateChangedSignal : public engine::Signal<> {};

}
