/*
 * Shows feed messages as cells of a list: as text, as text above a grid of unlocked spells or
 * emotes, or as the score of a run of matches. Applied data fills the widgets, an update sets the
 * animator, and a release clears what must not carry over to the next message. The height is
 * worked out from the message alone, with the same text and item lists that fill the cell, so both
 * must change together. The cell for a run also follows the clock and the players' online status
 * while the run is recent.
 */
#include "social/feed/player_feed_cells.h"

#include "core/messaging/global_context.h"
#include "match/view/arena/emote_anchor.h"
#include "meta/profile/player_information_widget.h"
#include "meta/progression/details_dialogs.h"
#include "meta/progression/spell_deck_preview_widget.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "social/chat/chat_model.h"
#include "social/feed/player_feed_details.h"
#include "social/feed/player_feed_texts.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::social {

using core::GlobalContext::GetModel;
using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;

void APlayerFeedCell::Describe(engine::Description<APlayerFeedCell>& d) {
    d.Base<DynamicCellRenderer<FeedMessageData>>().Fields<&APlayerFeedCell::animator>();
}

void APlayerFeedCell::OnPointerClick(const engine::Pointer&) {
    if (Data()) ShowFeedDetails(*Data()->message);
}

void APlayerFeedCell::OnDataUpdated() {
    using EState = FeedMessageData::EState;
    // Set first and taken in by advancing zero time, so that the animator knows about the
    // visibility before Show is triggered below.
    animator->SetBool("IsVisible", Data()->state != EState::Hidden);
    animator->Advance(0);
    if (Data()->state != EState::Show) return;
    // The state lives in the data, not in the cell, so the animation isn't triggered again when
    // the cell is updated or another cell takes over the same data.
    Data()->state = EState::Visible;
    animator->SetTrigger("Show");
}

void PlayerFeedCell::Icon::Describe(engine::Description<Icon>& d) { d.Fields<&Icon::events, &Icon::sprite>(); }

void PlayerFeedCell::Describe(engine::Description<PlayerFeedCell>& d) {
    using D = PlayerFeedCell;
    d.Base<APlayerFeedCell>()
        .Fields<&D::textField, &D::textFieldPadding, &D::minimalHeight, &D::icon, &D::icons, &D::localPlayerVisuals>();
}

void PlayerFeedCell::OnDataApplied(FeedMessageData& data) {
    const PlayerFeedMessage& message = *data.message;
    textField->SetText(GetFeedText(message));
    localPlayerVisuals->SetActive(message.senderTag == player::LocalUser().playerTag);
    const auto found = std::ranges::find_if(
        icons, [&](const Icon& each) { return std::ranges::find(each.events, message.Type()) != each.events.end(); });
    // Without a fitting entry the sprite is emptied, or the cell would keep the picture of its
    // previous message.
    icon->SetSprite(found == icons.end() ? engine::Sprite() : found->sprite);
}

// Works from `data` instead of `Data()`, so it can measure a message that this cell doesn't show.
engine::Vector2 PlayerFeedCell::GetCellSize(const toolbox::CellData& data, int fixedAxis, float fixedSize) {
    const PlayerFeedMessage& message = *data.Cast<FeedMessageData>()->message;
    const engine::Vector2 size = textField->GetRequiredSize(GetFeedText(message).Localize(), fixedAxis,
                                                            fixedSize - static_cast<float>(textFieldPadding));
    // The minimum applies to the text alone and the grid comes on top: text of 40 with a minimum
    // of 60 and a grid of 100 gives 160.
    return {size.x, std::max(size.y, minimalHeight) + GetAdditionalSize(message)};
}

void GridPlayerFeedCell::Describe(engine::Description<GridPlayerFeedCell>& d) {
    d.Base<PlayerFeedCell>().Fields<&GridPlayerFeedCell::grid, &GridPlayerFeedCell::padding>();
}

void GridPlayerFeedCell::OnDataApplied(FeedMessageData& data) {
    PlayerFeedCell::OnDataApplied(data);
    // Empties the grid first, so that pictures from an earlier message don't mix with the new
    // ones.
    toolbox::DestroyChildren(grid->Object());
    FillGrid(*data.message, grid->Object());
    grid->Object().SetActive(GetItemCount(*data.message) > 0);
}

void GridPlayerFeedCell::OnDataReleased(FeedMessageData&) { toolbox::DestroyChildren(grid->Object()); }

float GridPlayerFeedCell::GetAdditionalSize(const PlayerFeedMessage& message) const {
    const int count = GetItemCount(message);
    // With no items, the formula below would still add the padding and subtract one spacing.
    if (count == 0) return 0;
    // Rounds up to whole rows: 7 items in 3 columns are (7 + 3 - 1) / 3 = 3 rows, with two
    // spacings between them. The column count must not be zero.
    const auto rows = static_cast<float>((count + grid->constraintCount - 1) / grid->constraintCount);
    return padding + rows * grid->cellSize.y + (rows - 1) * grid->spacing.y;
}

// Looks up each id and drops unknown and repeated ones, since the lists come from other players' games.
template<class T, class F> static std::vector<const T*> FindDefinitions(const std::vector<int>& ids, const F& find) {
    std::vector<const T*> found;
    for (const int id : ids) {
        // Ids 4, 4 and 99, of which 99 is unknown, leave one definition.
        if (const T* const definition = find(id)) AddMissing(found, {definition});
    }
    return found;
}

static std::vector<const match::SpellDefinition*> GetUnlockedSpells(const PlayerFeedMessage& message) {
    const auto* const event = message.GetEvent<SpellUnlockPlayerFeedEvent>();
    // An unknown hero empties the list, which lets FillGrid dereference the hero inside its loop
    // without a check.
    if (!event || !player::Database().characterDatabase.GetCharacter(event->heroDefinitionId)) return {};
    return FindDefinitions<match::SpellDefinition>(
        event->spells, [](int id) { return player::Database().spellDatabase.GetSpell(id); });
}

static std::vector<const player::EmoteDefinition*> GetUnlockedEmotes(const PlayerFeedMessage& message) {
    const auto* const event = message.GetEvent<EmoteUnlockPlayerFeedEvent>();
    if (!event) return {};
    return FindDefinitions<player::EmoteDefinition>(
        event->emoteIds, [](int id) { return player::Database().emoteDatabase.GetEmote(id); });
}

void SpellUnlockPlayerFeedCell::Describe(engine::Description<SpellUnlockPlayerFeedCell>& d) {
    d.Base<GridPlayerFeedCell>().Fields<&SpellUnlockPlayerFeedCell::spellTemplate>();
}

int SpellUnlockPlayerFeedCell::GetItemCount(const PlayerFeedMessage& message) const {
    // Counts the filtered list rather than the raw ids, so the reserved rows match what FillGrid
    // creates.
    return static_cast<int>(GetUnlockedSpells(message).size());
}

void SpellUnlockPlayerFeedCell::FillGrid(const PlayerFeedMessage& message, engine::SceneObject& parent) {
    for (const match::SpellDefinition* const spell : GetUnlockedSpells(message)) {
        const int heroId = message.GetEvent<SpellUnlockPlayerFeedEvent>()->heroDefinitionId;
        const auto& hero = *player::Database().characterDatabase.GetCharacter(heroId);
        auto& cell = engine::Instantiate(*spellTemplate, &parent);
        cell.SetSpell(std::make_shared<match::SimpleSpellCard>(1, spell));
        // Captures the database's hero and takes the spell from the card, so a click doesn't need
        // the message any more.
        cell.SetClickCallback([&hero](const std::shared_ptr<match::ISpellCard>& card) {
            ui::OpenDialog(std::make_shared<meta::SpellDetailsDialogContext>(hero, *card->SpellDefinition(), 1));
        });
    }
}

void EmoteUnlockPlayerFeedCell::Describe(engine::Description<EmoteUnlockPlayerFeedCell>& d) {
    d.Base<GridPlayerFeedCell>().Fields<&EmoteUnlockPlayerFeedCell::emoteTemplate>();
}

int EmoteUnlockPlayerFeedCell::GetItemCount(const PlayerFeedMessage& message) const {
    return static_cast<int>(GetUnlockedEmotes(message).size());
}

void EmoteUnlockPlayerFeedCell::FillGrid(const PlayerFeedMessage& message, engine::SceneObject& parent) {
    for (const player::EmoteDefinition* const emote : GetUnlockedEmotes(message)) {
        auto& cell = engine::Instantiate(*emoteTemplate, &parent);
        // The template needs an EmoteAnchor, as the result is used without a check.
        cell.GetBelow<match::EmoteAnchor>(true)->SetEmote("UnlockCell", emote->prefab, true);
    }
}

void MatchBatchPlayerFeedCell::Describe(engine::Description<MatchBatchPlayerFeedCell>& d) {
    d.Base<APlayerFeedCell>().Fields<&MatchBatchPlayerFeedCell::players, &MatchBatchPlayerFeedCell::stateTxt>();
}

// Needs data with a run in it. The callbacks that can come after a release check `Data()` before
// they call this.
const MatchBatchPlayerFeedEvent& MatchBatchPlayerFeedCell::Batch() const {
    return *Data()->message->GetEvent<MatchBatchPlayerFeedEvent>();
}

// The match comes from another player's game, so it may have any number of players, even none.
void MatchBatchPlayerFeedCell::OnDataApplied(FeedMessageData&) {
    const auto& batch = Batch();
    int scores[2] = {};
    for (std::size_t i = 0; i < players.size(); ++i) {
        // Widgets beyond the players of the first match are switched off, and players beyond the
        // widgets are left out.
        const bool isThere = !batch.matches.empty() && i < batch.matches.front().players.size();
        players[i]->Object().SetActive(isThere);
        if (!isThere) continue;
        const player::MatchPlayerData& player = batch.matches.front().players[i];
        players[i]->SetPlayer(player);
        // The text takes two scores, while there may be more widgets. GetScore searches by tag,
        // since later matches may list the players in another order.
        if (i < std::size(scores)) scores[i] = batch.GetScore(player.playerTag);
    }
    stateTxt->SetKey("label_state_matchBatchFeedCell", scores[0], scores[1]);
}

void MatchBatchPlayerFeedCell::OnDataUpdated() {
    // An update can come more than once for the same data. Without this, a further one would add a
    // second timer and lose the handle of the first.
    StopObserving();
    const bool isRunning = Batch().IsInEventRange(engine::The<engine::Clock>().UtcNow());
    if (isRunning) {
        // A run leaves its range merely because time passes, so a timer has to check for it.
        runningTimer =
            GetService<app::TimerService>()->AddTimer(Bind<&MatchBatchPlayerFeedCell::CheckRange>(this), 1, true);
        GetSignal<player::FriendOnlineStatusChangedSignal>().AddListener(
            Bind<&MatchBatchPlayerFeedCell::OnStatusChanged>(this));
        // The signal reports changes, so the present state has to be read once here.
        CheckFighting();
    } else {
        animator->SetBool("IsFighting", false);
    }
    animator->SetBool("IsRunning", isRunning);
    // Comes last because the base class advances the animator and may trigger Show, and the flags
    // above have to be set by then.
    APlayerFeedCell::OnDataUpdated();
}

void MatchBatchPlayerFeedCell::OnDataReleased(FeedMessageData&) {
    StopObserving();
    for (const auto& player : players) player->Clear();
}

// Also called when nothing is being observed, for instance on the first update. The binding names
// the same method and object as in OnDataUpdated, so that the listener can be found again.
void MatchBatchPlayerFeedCell::StopObserving() {
    GetService<app::TimerService>()->RemoveTimer(runningTimer);
    runningTimer = {};
    GetSignal<player::FriendOnlineStatusChangedSignal>().RemoveListener(
        Bind<&MatchBatchPlayerFeedCell::OnStatusChanged>(this));
}

// The timer may call this once more in the frame in which the cell was released, so `Data()` can be null.
void MatchBatchPlayerFeedCell::CheckRange() {
    if (!Data() || Batch().IsInEventRange(engine::The<engine::Clock>().UtcNow())) return;
    StopObserving();
    animator->SetBool("IsRunning", false);
    animator->SetBool("IsFighting", false);
    // Triggered here and not in OnDataUpdated, so the ending plays if the cell was watching when
    // the run expired, but not for a run that was already over.
    animator->SetTrigger("Finish");
}

// One status is enough: the run counts as being fought if any of its players is in a match against
// someone from it. A match against an outsider doesn't count.
void MatchBatchPlayerFeedCell::CheckFighting() {
    const auto chat = GetModel<IChatModel>();
    const auto isFighting = [&](const player::MatchPlayerData& player) {
        // Holds the shared pointer so that `inMatch` stays valid while it is used.
        const player::SharedStatus status = chat->GetOnlineStatus(player.playerTag).status;
        const auto* const inMatch = dynamic_cast<const player::MatchPlayerStatus*>(status.get());
        return inMatch && Batch().HasPlayer(inMatch->opponentTag);
    };
    animator->SetBool("IsFighting",
                      !Batch().matches.empty() && std::ranges::any_of(Batch().matches.front().players, isFighting));
}

void MatchBatchPlayerFeedCell::OnStatusChanged(const player::FriendOnlineStatus& status) {
    // Changes of friends who aren't in the run are ignored, and so is a signal that comes when the
    // cell has no data.
    if (Data() && Batch().HasPlayer(status.friendTag)) CheckFighting();
}

}
