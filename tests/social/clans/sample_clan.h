/*
 * Builds a clan around the sample user and fills its log, so that tests and dialog samples share
 * the same data. MakeSampleClan creates the user and the heroes, unlocks the clan feature, fills a
 * backend record and lets the clan read it, as it would read one from the server. The clan then
 * belongs to the local player, which is where FillSampleClanLog looks for it, so MakeSampleClan
 * has to run first and with at least three members.
 */
#pragma once

#include "app/features/feature_service.h"
#include "core/messaging/global_context.h"
#include "match/spells/owned_spell.h"
#include "match/spells/spell_tree.h"
#include "meta/profile/sample_profile.h"
#include "social/clans/log/clan_chat_service.h"

// A clan for the tests of screens.
namespace quintara::social {

// The sample user leads it. He and a member ask for spell points; his own request is over.
inline std::shared_ptr<player::Clan> MakeSampleClan(int memberCount = 12) {
    // Comes first, because the tag and the score of the local player go into the record below.
    meta::MakeSampleUser();
    player::Hero& hero = *meta::MakeSampleHeroes().front();
    const auto features = core::GlobalContext::GetService<app::FeatureService>();
    features->GetState(app::EFeatures::CLANS, true)->status = app::EFeatureStatus::UNLOCKED;
    const auto& spell = hero.SpellTree().SpellList().front();
    spell->spellPoints = 24;
    const char* const names[] = {"Morgana", "Willowmere the Unpronounceable", "Ann", "Ottokar"};
    backend::BackendClan record{.tag = "CLAN1234",
                                .clanDisplayName = "Order of the Everlasting Ember",
                                .description = "We share spell points every day, and train on Sundays. Be kind!",
                                .createdAtTimestamp = 1'767'000'000'000,
                                .clanRegion = "EU",
                                .requiredScore = 1000,
                                .score = 12480 * memberCount,
                                .memberCount = memberCount,
                                .maxMemberCount = player::ClanConstants::DefaultMaxMemberCount,
                                .iconStorage = backend::BackendClanIconStorage()};
    for (int i = 0; i < memberCount; ++i) {
        backend::BackendClanMember& member = record.memberList.emplace_back();
        member.tag = i == 0 ? player::LocalUser().playerTag : "MATE" + std::to_string(i);
        // Gives the levels 3, 2, 1 and then 0 for all others, so a clan of 12 has nine plain
        // members.
        member.level = std::max(3 - i, 0);
        // Members start with a copy of the local player's score. Its tag and name must be
        // replaced, or they would all appear as the local player.
        member.scoreObject = player::LocalUser().Score()->ToBackend();
        member.scoreObject.tag = member.tag;
        member.scoreObject.name = names[i % 4];
        // The first two members ask for the same spell, with 26 of 40 points received, so 14 are
        // still open. The time left is 0 for the local player and 18000 seconds, or five hours,
        // for MATE1.
        if (i > 1) continue;
        member.spellPointRequest = backend::BackendSpellPointRequest{.heroId = hero.Definition().Id(),
                                                                     .spellSlotId = spell->SpellSlotDefinitionId(),
                                                                     .requestedSpellPoints = 40,
                                                                     .receivedSpellPoints = 26,
                                                                     .timeLeft = i == 0 ? 0 : 5 * 3600};
    }
    const auto clan = std::make_shared<player::Clan>();
    clan->Update(record);
    // Set after the update, so that nothing in the record replaces it.
    clan->icon = player::Database().clanIconDatabase->defaultIconStorage.GetRandomIcon();
    // The caller and the local player share one object, so changes made through either are seen by
    // both.
    return player::LocalUser().clan = clan;
}

// Entries of all kinds, from the member with the longest name and from the local player. They are more than a screen
// can show, so they come in three parts.
inline void FillSampleClanLog(int part) {
    using enum EClanLogEvents;
    const player::User& user = player::LocalUser();
    const auto& members = user.clan->memberStorage.GetMembers();
    const auto& mate = members[1];
    // Sets the parameters for all kinds of events alike, so one helper serves them all. The event
    // is about the third member, although the second one is the sender of the entry.
    const auto event = [&](EClanLogEvents type) {
        EventClanLogMessage message{type, members[2]->tag, members[2]->Name()};
        message.SetInt(EventClanLogParams::AreaId, player::Database().firstArea->Id());
        message.SetInt(EventClanLogParams::HeroRank, 17);
        message.SetInt(EventClanLogParams::HeroId, user.heroStorage.GetHeroes()[1]->Definition().Id());
        return message;
    };
    const player::CharacterDefinition& hero = user.heroStorage.GetHeroes()[2]->Definition();
    const meta::SharedSpellDeck deck{
        .playerName = mate->Name(), .heroDefinitionId = hero.Id(), .cards = hero.spellTree->GetDefaultDeck()};
    const int emote = player::Database().emoteDatabase.emotes.front()->Id();
    // All three parts are built whichever one is asked for, so their members, heroes and requests
    // must exist in any case. The bool tells whether the local player is the sender. The part must
    // be 0, 1 or 2, as it is used as an index without a check.
    const std::vector<std::pair<bool, ClanLogContent>> parts[] = {
        {
            {false, event(Join)},
            {false, event(Leave)},
            {false, event(Promotion)},
            {false, event(Demotion)},
            {false, event(Kick)},
            {false, event(AreaUnlocked)},
            {false, event(SkillRankReached)},
            {false, SpellDeckClanLogMessage{deck}},
        },
        {
            {false, ReplayClanLogMessage{*meta::SampleMatch("shared")}},
            {false, SpellSharingClanLogMessage{mate, mate->spellPointRequest}},
            {true, SpellSharingClanLogMessage{members[0], members[0]->spellPointRequest}},
        },
        {
            {false, BattleRequestClanLogMessage{mate}},
            {false, EmoteClanLogMessage{emote}},
            {false, TextClanLogMessage{1,
                                       "Who has points for Kindle? I can give some for any water spell in return, "
                                       "and I am online until late tonight."}},
            {true, TextClanLogMessage{3, "Here you are!"}},
            {true, EmoteClanLogMessage{emote}},
        },
    };
    // Entries are four hours apart and lie in the past: the first is 68 hours old, and the eighth,
    // the last of the longest part, 40 hours.
    engine::DateTime time = engine::The<engine::Clock>().UtcNow() - engine::TimeSpan::FromDays(3);
    int index = 0;
    for (const auto& [isOwn, content] : parts[part]) {
        time = time + engine::TimeSpan::FromHours(4);
        const player::ClanMember& sender = *members[isOwn ? 0 : 1];
        // Entries are added from the oldest to the newest. Their numbers start at 1 again in each
        // call, so two parts in the same log would repeat them.
        core::GlobalContext::GetService<ClanChatService>()->clanLog.AddMessage(
            SharedClanLogMessage(new ClanLogMessage{{time, sender.tag, sender.Name()}, content, ++index}));
    }
}

}
