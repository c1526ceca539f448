/*
 * Fills the cells that show the entries of the clan log: texts, events, emotes, spell decks,
 * replays and battle requests. A cell sets up its widgets in OnDataApplied and gives up in
 * OnDataReleased what it holds for the entry, such as a timer or a picture. Clicks, timers and
 * signals can come when there is no entry, so their handlers check first. Area unlocks and skill
 * ranks extend the event cell, which calls their GetText for its message.
 */
#include "social/clans/log/clan_log_cells.h"

#include "core/messaging/global_context.h"
#include "engine/animation/animator.h"
#include "engine/world.h"
#include "match/view/arena/emote_anchor.h"
#include "meta/profile/replay_list_cell.h"
#include "meta/profile/show_player_profile.h"
#include "meta/progression/hero_rank_widget.h"
#include "meta/progression/spell_deck_preview_widget.h"
#include "meta/progression/spell_deck_signals.h"
#include "meta/widgets/async_hero_anchor.h"
#include "meta/widgets/async_images.h"
#include "player/area_definitions.h"
#include "player/game_database.h"
#include "player/shared/clan.h"
#include "player/shared/player_name_helper.h"
#include "replays/play_replay.h"
#include "replays/replay_storage_service.h"
#include "social/clans/clan_service.h"
#include "social/clans/log/clan_chat_service.h"
#include "social/feed/player_feed_texts.h"
#include "social/feed/scaling_text_field.h"
#include "ui/widgets/base_button.h"

namespace quintara::social {

using core::GlobalContext::GetService;
using core::GlobalContext::GetSignal;
using engine::Bind;
using ui::LocalizedText;
using ui::PlayerText;
using ui::SharedText;

namespace {

SharedText SenderName(const ClanLogMessage& entry, bool isLocalPlayer) {
    // The choice rests on a field of the cell; nothing here compares the sender's tag with that of
    // the player.
    if (isLocalPlayer) return LocalizedText("label_localPlayerName_eventLog");
    return player::SentName(entry.sender.name);
}

// `ClanLog` ends every line with a line break; the last one is removed here.
PlayerText GetMessageText(const ClanLogMessage& entry) {
    std::string text = entry.Get<TextClanLogMessage>()->message;
    if (text.ends_with('\n')) text.pop_back();
    return PlayerText(std::move(text));
}

// An unknown hero is passed on as two null skins, so callers need no check of their own.
void ShowHero(meta::AsyncHeroAnchorUI& anchor, const char* name, const player::CharacterDefinition* hero, int skinId) {
    anchor.SetSkinUI(name, hero ? hero->GetSkin(skinId, true) : nullptr, hero ? hero->defaultSkin : nullptr);
}

SharedText HeroName(const player::CharacterDefinition* hero) {
    return hero ? SharedText(LocalizedText(hero->details.characterName)) : ui::EmptyText();
}

const player::CharacterDefinition* FindHero(int id) { return player::Database().characterDatabase.GetCharacter(id); }

const player::AreaDefinition* FindArea(const ClanLogMessage& entry) {
    return player::Database().GetAreaDefinition(entry.Get<EventClanLogMessage>()->GetInt(EventClanLogParams::AreaId));
}

}

void TextClanLogCellRenderer::Describe(engine::Description<TextClanLogCellRenderer>& d) {
    using D = TextClanLogCellRenderer;
    d.Base<ClanLogCell>()
        .Fields<&D::senderTxt, &D::memberLevelTxt, &D::timerTxt, &D::messageTxt, &D::clickArea, &D::localPlayer>();
}

void TextClanLogCellRenderer::InitializeWidget() {
    clickArea->AddListener(Bind(this, [this] {
        if (Data()) meta::ShowPlayerProfile(Data()->sender.tag);
    }));
}

void TextClanLogCellRenderer::OnDataApplied(ClanLogMessage& entry) {
    senderTxt->SetText(SenderName(entry, localPlayer));
    UpdateAgeText();
    // The handle must be kept, because OnDataReleased needs it to stop the timer. Otherwise timers
    // would pile up as the cell is given new entries.
    timerHandle =
        GetService<app::TimerService>()->AddTimer(Bind<&TextClanLogCellRenderer::UpdateAgeText>(this), 30, true);
}

// Level and text are set here, apart from the sender, because ClanLog changes both when it joins a
// further text to the entry.
void TextClanLogCellRenderer::OnDataUpdated() {
    memberLevelTxt->SetText(ClanService::GetMemberLevelName(Data()->Get<TextClanLogMessage>()->memberLevel));
    messageTxt->SetText(GetMessageText(*Data()));
}

void TextClanLogCellRenderer::OnDataReleased(ClanLogMessage&) {
    GetService<app::TimerService>()->RemoveTimer(timerHandle);
}

// The timer may call this once more in the frame in which the cell was released, so `Data()` can be null.
void TextClanLogCellRenderer::UpdateAgeText() {
    if (!Data()) return;
    const engine::DateTime now = engine::The<engine::Clock>().UtcNow();
    // A joined entry has the sender data of the text that started it: with texts arriving at 12:00
    // and 12:02, the age at 12:10 is ten minutes.
    timerTxt->SetText(ui::LocalizationUtils::LocalizeAge(Data()->sender.timestamp, now));
}

// Measures the text of the given data, not of Data(), so it also works for an entry that this cell
// does not show. It uses the same helper as the display, so the size fits the text without its
// last line break.
engine::Vector2 TextClanLogCellRenderer::GetCellSize(const toolbox::CellData& data, int, float fixedSize) {
    return messageTxt->GetRequiredSize(GetMessageText(*data.Cast<ClanLogMessage>()).Localize(), -1, fixedSize);
}

void EventClanLogCellRenderer::Describe(engine::Description<EventClanLogCellRenderer>& d) {
    using D = EventClanLogCellRenderer;
    // nameTxt is optional, so OnDataApplied must check it.
    d.Base<ClanLogCell>().Fields<&D::messageTxt, &D::button>().OptionalFields<&D::nameTxt>();
}

void EventClanLogCellRenderer::InitializeWidget() {
    button->AddListener(Bind(this, [this] {
        // Opens the profile of the member the event is about, not that of the sender.
        if (Data()) meta::ShowPlayerProfile(Data()->Get<EventClanLogMessage>()->targetUserTag);
    }));
}

void EventClanLogCellRenderer::OnDataApplied(ClanLogMessage& entry) {
    if (nameTxt) nameTxt->SetText(player::SentName(entry.Get<EventClanLogMessage>()->targetUserName));
    // GetText is the step that derived cells replace, so they can call this method and still show
    // their own message.
    messageTxt->SetText(GetText(entry));
}

// Tags are compared, not names. If A demotes B, the general text gets both names; if A is sender
// and target of the demotion, the hand-over text gets only A's.
SharedText EventClanLogCellRenderer::GetText(const ClanLogMessage& entry) const {
    const auto& event = *entry.Get<EventClanLogMessage>();
    // A leader who hands over the lead reports his own demotion.
    if (event.eventType == EClanLogEvents::Demotion && event.targetUserTag == entry.sender.tag)
        return LocalizedText("label_handOverEvent_eventLog", player::SentName(entry.sender.name));
    return ClanChatService::GetEventText(event.eventType, entry.sender.name, event.targetUserName);
}

void AreaUnlockClanLogCellRenderer::Describe(engine::Description<AreaUnlockClanLogCellRenderer>& d) {
    d.Base<EventClanLogCellRenderer>().Fields<&AreaUnlockClanLogCellRenderer::areaIcon>();
}

void AreaUnlockClanLogCellRenderer::OnDataApplied(ClanLogMessage& entry) {
    EventClanLogCellRenderer::OnDataApplied(entry);
    // For an unknown area the icon is left alone. It was cleared when the previous entry was
    // released, so no old banner remains.
    if (const auto* const area = FindArea(entry)) areaIcon->SetMainAsset(area->bannerAsset);
}

void AreaUnlockClanLogCellRenderer::OnDataReleased(ClanLogMessage&) { areaIcon->Clear(); }

SharedText AreaUnlockClanLogCellRenderer::GetText(const ClanLogMessage& entry) const {
    const auto* const area = FindArea(entry);
    if (!area) return ui::EmptyText();
    return LocalizedText("label_areaUnlockEvent_eventLog", SharedText(LocalizedText(area->areaName)));
}

void SkillRankEventClanLogCellRenderer::Describe(engine::Description<SkillRankEventClanLogCellRenderer>& d) {
    using D = SkillRankEventClanLogCellRenderer;
    d.Base<EventClanLogCellRenderer>().Fields<&D::rankTxt, &D::heroNameTxt, &D::heroAnchor>();
}

void SkillRankEventClanLogCellRenderer::OnDataApplied(ClanLogMessage& entry) {
    EventClanLogCellRenderer::OnDataApplied(entry);
    const auto& event = *entry.Get<EventClanLogMessage>();
    const auto* const hero = FindHero(event.GetInt(EventClanLogParams::HeroId));
    // ShowHero and HeroName both accept null, so for an unknown hero the name is empty but the
    // rank is still shown.
    ShowHero(*heroAnchor, "SkillRankClanCell", hero, event.GetInt(EventClanLogParams::SkinId));
    rankTxt->SetRankingValue(event.GetInt(EventClanLogParams::HeroRank));
    heroNameTxt->SetText(HeroName(hero));
}

void SkillRankEventClanLogCellRenderer::OnDataReleased(ClanLogMessage&) { heroAnchor->Clear(); }

SharedText SkillRankEventClanLogCellRenderer::GetText(const ClanLogMessage&) const {
    // The text is fixed, because hero and rank have widgets of their own.
    return LocalizedText("label_skillRankEvent_eventLog");
}

void EmoteClanLogCellRenderer::Describe(engine::Description<EmoteClanLogCellRenderer>& d) {
    using D = EmoteClanLogCellRenderer;
    d.Base<ClanLogCell>().Fields<&D::emoteAnchor, &D::senderTxt, &D::clickArea, &D::animator, &D::localPlayer>();
}

void EmoteClanLogCellRenderer::InitializeWidget() {
    clickArea->AddListener(Bind<&EmoteClanLogCellRenderer::Play>(this));
}

void EmoteClanLogCellRenderer::OnDataApplied(ClanLogMessage& entry) {
    senderTxt->SetText(SenderName(entry, localPlayer));
    const auto* const emote = player::Database().emoteDatabase.GetEmote(entry.Get<EmoteClanLogMessage>()->emoteId);
    // An unknown emote leaves only the sender's name in the cell.
    if (!emote) return;
    // The previous entry may have been released during its animation, and OnDataReleased does not
    // reset the "Play" flag. It must be reset before the new emote starts.
    FinishPlaying();
    animator->Play("Idle");
    // The emote must be set before Play, which returns at once if the anchor has no handle.
    emoteAnchor->SetEmote("ClanLogCell", emote->prefab, true);
    Play();
}

void EmoteClanLogCellRenderer::OnDataReleased(ClanLogMessage&) { emoteAnchor->Clear(); }

// Runs when an entry is applied and again on each click. The flag stays true until the anchor
// calls FinishPlaying.
void EmoteClanLogCellRenderer::Play() {
    if (!emoteAnchor->HasHandle()) return;
    emoteAnchor->Play(Bind<&EmoteClanLogCellRenderer::FinishPlaying>(this));
    animator->SetBool("Play", true);
}

void EmoteClanLogCellRenderer::FinishPlaying() { animator->SetBool("Play", false); }

void SpellDeckClanLogCellRenderer::Describe(engine::Description<SpellDeckClanLogCellRenderer>& d) {
    using D = SpellDeckClanLogCellRenderer;
    d.Base<ClanLogCell>()
        .Fields<&D::heroAnchor, &D::playerNameTxt, &D::descriptionTxt, &D::clickArea, &D::deckWidget>();
}

void SpellDeckClanLogCellRenderer::InitializeWidget() {
    clickArea->AddListener(Bind<&SpellDeckClanLogCellRenderer::OnClicked>(this));
    // Clicks on the deck do the same as clicks on the rest of the cell, so the argument is not
    // needed.
    deckWidget->SetClickCallback(Bind(this, [this](const auto&) { OnClicked(); }));
}

void SpellDeckClanLogCellRenderer::OnDataApplied(ClanLogMessage& entry) {
    const meta::SharedSpellDeck& deck = entry.Get<SpellDeckClanLogMessage>()->deck;
    const auto* const hero = FindHero(deck.heroDefinitionId);
    ShowHero(*heroAnchor, "SpellDeckClanCell", hero, deck.skinDefinitionId);
    heroAnchor->SetAnimated(false);
    playerNameTxt->SetText(player::SentName(entry.sender.name));
    descriptionTxt->SetKey("label_spellDeckDesc_eventLog", HeroName(hero));
    deckWidget->SetDeck(deck.cards);
}

void SpellDeckClanLogCellRenderer::OnDataReleased(ClanLogMessage&) { heroAnchor->Clear(); }

void SpellDeckClanLogCellRenderer::OnClicked() {
    if (!Data()) return;
    const meta::SharedSpellDeck& deck = Data()->Get<SpellDeckClanLogMessage>()->deck;
    // The signal gets a copy of the deck, so its receivers do not depend on the log entry, which
    // may be dropped meanwhile.
    GetSignal<meta::ShowSpellDeckSignal>().Dispatch(std::make_shared<meta::SharedSpellDeck>(deck));
}

void ReplayClanLogCellRenderer::Describe(engine::Description<ReplayClanLogCellRenderer>& d) {
    d.Base<ClanLogCell>().Fields<&ReplayClanLogCellRenderer::senderTxt, &ReplayClanLogCellRenderer::replayCell>();
}

void ReplayClanLogCellRenderer::InitializeWidget() {
    replayCell->SetClickCallback(Bind(this, [this](meta::ReplayCellData&) { ShowReplay(); }));
    // Added once per cell and not per entry, so OnReplayResultShown must expect a cell without a
    // match.
    GetSignal<replays::ReplayResultShownSignal>().AddListener(
        Bind<&ReplayClanLogCellRenderer::OnReplayResultShown>(this));
}

void ReplayClanLogCellRenderer::OnDataApplied(ClanLogMessage& entry) {
    senderTxt->SetText(player::SentName(entry.sender.name));
    // The match is copied once and then shared with the replay cell and the dialog's context.
    match = std::make_shared<player::MatchData>(entry.Get<ReplayClanLogMessage>()->match);
    UpdateCell();
}

void ReplayClanLogCellRenderer::OnDataReleased(ClanLogMessage&) {
    replayCell->ReleaseData();
    match = nullptr;
}

// Needs a match. It builds new cell data each time, so that a result shown since the last call is
// taken into account.
void ReplayClanLogCellRenderer::UpdateCell() {
    const auto cell = std::make_shared<meta::ReplayCellData>();
    cell->match = match;
    cell->showResult = GetService<replays::ReplayStorageService>()->StateProvider().HasResultBeenShown(*match);
    replayCell->SetData(cell);
}

void ReplayClanLogCellRenderer::OnReplayResultShown(const std::string& matchId) {
    // The signal is for one match, so cells with another match or none stay as they are.
    if (match && match->id == matchId) UpdateCell();
}

void ReplayClanLogCellRenderer::ShowReplay() {
    if (!match) return;
    const auto context = std::make_shared<replays::ReplayDetailsDialogContext>();
    context->match = match;
    ui::OpenDialog(context);
}

void BattleRequestClanLogCellRenderer::Describe(engine::Description<BattleRequestClanLogCellRenderer>& d) {
    using D = BattleRequestClanLogCellRenderer;
    d.Base<ClanLogCell>().Fields<&D::nameTxt, &D::acceptButton>();
}

void BattleRequestClanLogCellRenderer::InitializeWidget() {
    acceptButton->AddListener(Bind(this, [this] {
        if (Data()) GetService<ClanService>()->StartClanTraining(Data()->sender.tag);
    }));
}

void BattleRequestClanLogCellRenderer::OnDataApplied(ClanLogMessage& entry) {
    // The name comes from the clan member in the request, while the accept button uses the
    // sender's tag.
    nameTxt->SetText(PlayerText(entry.Get<BattleRequestClanLogMessage>()->clanMember->Name()));
}

}
