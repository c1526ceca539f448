/*
 * Prepares sample contexts for the progression dialogs, so that each can be shown in a chosen
 * state without playing up to it. The builders that take parameters return a lambda that sets up
 * what it needs and hands out the context, and progressionSamples pairs these with a dialog type
 * and a name. Where the context alone can't give the wanted view, a third argument such as
 * OpenTooltip acts on the dialog itself. Many values go into the shared LocalUser, so user and
 * heroes are made first and changed afterwards.
 */
#include "ui/dialog_samples.h"

#include "match/spells/owned_spell.h"
#include "match/spells/token_definition.h"
#include "meta/achievements/achievements_dialog.h"
#include "meta/notifications/notification_service.h"
#include "meta/profile/sample_profile.h"
#include "meta/progression/area_unlock_dialog.h"
#include "meta/progression/decks/spell_deck_dialog.h"
#include "meta/progression/emotes/emote_dialog.h"
#include "meta/progression/heroes/hero_level_up_dialog.h"
#include "meta/progression/quests/quest_details_dialog.h"
#include "meta/progression/skins/skin_dialog.h"
#include "meta/progression/spells/spell_details_dialog.h"
#include "meta/progression/spells/spell_tree_dialog.h"
#include "meta/progression/token_details_dialog.h"
#include "player/reward_definitions.h"
#include "social/clans/sample_clan.h"

namespace quintara::meta {
namespace {

auto AreaAt(int index) {
    // progressionSamples is built during static initialization, so the database is touched only
    // when the lambda is called. The walk ends at the first area whose areaIndex is not below
    // index, which must not be greater than that of the last area.
    return [index] {
        const player::AreaDefinition* area = player::Database().firstArea;
        while (area->areaIndex < index) area = area->nextArea;
        return std::make_shared<AreaUnlockDialogContext>(area->Id());
    };
}

// A quest for three, of which two are chosen. A running one waits for the next video, a finished one has its bonus.
auto QuestWith(int timeLeft) {
    return [timeLeft] {
        MakeSampleUser();
        const auto& heroes = MakeSampleHeroes();
        const auto slot = std::make_shared<player::MapSlot>();
        slot->activeMapReward = std::make_shared<player::MapReward>();
        player::MapReward& quest = *slot->activeMapReward;
        const auto& rewards = player::Database().rewardDefinitions;
        // The owner is set from a plain pointer and the context receives only the reward, so the
        // slot is put into mapSlots below to stay alive.
        quest.owner = slot.get();
        quest.rewardDefinition = *std::ranges::find_if(
            rewards, [](const auto* reward) { return reward->questDetails && reward->starCount == 3; });
        quest.areaDefinition = player::Database().firstArea;
        quest.heroSlots = {nullptr, player::Database().spellDatabase.spells.front()->manaType, nullptr};
        quest.timeLeft = timeLeft;
        // With -1 the quest has not started and nobody is assigned. Otherwise heroes 0 and 1 take
        // the outer slots, and the middle one, which alone asks for a mana type, stays free.
        if (timeLeft >= 0) quest.assignedHeroes = {heroes.at(0).get(), nullptr, heroes.at(1).get()};
        if (timeLeft > 0) player::LocalUser().questBonusCooldown.SetSecondsLeft(5000);
        if (timeLeft == 0) quest.bonusCounter = 1;
        player::LocalUser().mapSlots = {slot};
        return std::make_shared<QuestDetailsDialogContext>(slot->activeMapReward);
    };
}

// A skin that has the given share of its fragments.
auto SkinOf(int hero, int index, double share) {
    return [=] {
        MakeSampleUser();
        player::LocalUser().credits.SetAmount(1'600);
        player::Hero& owner = *MakeSampleHeroes().at(hero);
        player::HeroSkin& skin = *owner.skinStorage.GetSkins().at(index);
        // The product is cut to a whole number: with 30 required fragments, a share of 0.4 gives
        // 12.
        skin.fragments = static_cast<int>(share * skin.Definition()->requiredFragments);
        skin.isUnlocked = share == 1;
        return std::make_shared<SkinDialogContext>(owner, skin.Id());
    };
}

// The local player has the hero, and so many spells of the deck.
auto DeckWith(int unlockedSpells, bool isBossBot = false) {
    return [=] {
        MakeSampleUser();
        const player::Hero& hero = *MakeSampleHeroes().at(1);
        const auto deck = std::make_shared<SharedSpellDeck>(SharedSpellDeck::FromHero(hero));
        deck->playerName = "Willowmere the Unpronounceable";
        deck->heroLevel = 12;
        deck->isBossBot = isBossBot;
        for (int i = 0; i < deck->cards.Count(); ++i) {
            // The cards get the levels 8, 9, 10 and so on, while only the first unlockedSpells of
            // them are raised to level 1 in the hero's own tree. DeckWith(4) does this for cards 0
            // to 3.
            deck->cards.GetCard(i)->SetLevel(8 + i);
            if (i < unlockedSpells) hero.SpellTree().GetSpell(deck->cards.GetCard(i)->SpellDefinition())->SetLevel(1);
        }
        return std::make_shared<SpellDeckDialogContext>(deck);
    };
}

// Needs no sample user, as hero and spell are loaded as assets: "bram" and "kindle" lead to
// heroes/bram/hero and heroes/bram/spells/kindle.
auto SpellOf(const char* hero, const char* spell) {
    return [=] {
        auto& assets = engine::The<engine::Assets>();
        return std::make_shared<SpellDetailsDialogContext>(
            assets.Load<player::CharacterDefinition>(std::string("heroes/") + hero + "/hero"),
            assets.Load<match::SpellDefinition>(std::string("heroes/") + hero + "/spells/" + spell), 9);
    };
}

auto Token(const char* name) {
    return [=] {
        const auto& token =
            engine::The<engine::Assets>().Load<match::TokenDefinition>(std::string("match/tokens/") + name);
        return std::make_shared<TokenDetailsDialogContext>(token, 9);
    };
}

// All emotes but the last are unlocked, and the one before it is new.
auto EmotesOf(int heroIndex) {
    return [=] {
        MakeSampleUser();
        player::Hero& hero = *MakeSampleHeroes().at(heroIndex);
        std::vector<int> unlocked;
        for (const player::Emote& emote : hero.emoteStorage.GetEmotes()) unlocked.push_back(emote.definition->Id());
        // Must come before the notification, which takes the id that is last from now on: of
        // emotes 1 to 5, 5 stays locked and 4 is marked as new. The hero needs at least two
        // emotes.
        unlocked.pop_back();
        hero.emoteStorage.UpdateUnlocks(unlocked);
        core::GlobalContext::GetService<NotificationService>()->AddNotification(ENotificationEvents::EmoteUnlocked,
                                                                                unlocked.back());
        return std::make_shared<EmoteDialogContext>(hero);
    };
}

auto LevelUpOf(int heroIndex, int levelsToTheTop) {
    return [=] {
        player::Hero& hero = *MakeSampleHeroes().at(heroIndex);
        hero.level = hero.MaxLevel() - levelsToTheTop;
        return std::make_shared<HeroLevelUpDialogContext>(hero);
    };
}

// A spell of the local player, whose clan has given points for the hero's first one.
auto OwnSpell(int index, float cooldown = 0, bool wasRequested = true) {
    return [=] {
        const auto clan = social::MakeSampleClan();
        player::LocalUser().areaDefinitionId.SetValue(player::Database().firstArea->Id());
        // "AskClan" needs a clan in which this request is not open, so it is taken back before the
        // context is made.
        if (!wasRequested) clan->memberStorage.GetMembers().front()->UpdateRequest(std::nullopt);
        player::LocalUser().spellSharingStorage.requestCooldown.SetSecondsLeft(cooldown);
        // Index 0 is the spell that the clan gave points for, so index 1 shows a spell while the
        // request belongs to another one.
        match::SpellVO& spell = *player::LocalUser().heroStorage.GetHeroes().front()->SpellTree().SpellList().at(index);
        spell.SetLevel(3);
        return SpellDetailsDialogContext::CreateFromSpellVo(spell, ESpellDetailsInteraction::All);
    };
}

void OpenTooltip(SpellDetailsDialog& dialog) {
    dialog.Object().GetBelow<SpellDetailsEntryWidget>()->OnPointerClick({});
}
void OpenPage(SpellDetailsDialog& dialog) {
    // GetBelow would give a single entry, so all of them are gathered to reach the last one.
    const auto lines = dialog.Object().GetAllBelow<SpellDetailsEntryWidget>();
    lines.back()->Object().GetBelow<engine::Button>()->OnClick();
}

// Every other spell is unlocked, with more points the further down it stands.
std::shared_ptr<SpellTreeDialogContext> SpellTreeOfMaren() {
    MakeSampleUser();
    player::Hero& hero = *MakeSampleHeroes().at(1);
    const auto& spells = hero.SpellTree().SpellList();
    for (std::size_t i = 0; i < spells.size(); ++i) {
        // Default spells stay in even at odd indexes, and get a level and points like the others.
        if (!spells[i]->IsDefaultSpell() && i % 2) continue;
        // Index 6 shows a spell at its highest level, and the others go round from 1 to 4: index
        // 10 gets level 1 + 2 = 3, and 20 points.
        spells[i]->SetLevel(i == 6 ? spells[i]->GetMaxLevel() : 1 + static_cast<int>(i) % 4);
        spells[i]->spellPoints = static_cast<int>(i) * 2;
        using enum ENotificationEvents;
        const auto badges = core::GlobalContext::GetService<NotificationService>();
        if (i > 8) badges->AddNotification(SpellUnlocked, spells[i]->SpellSlotDefinitionId());
        // 5 is odd, so this badge is added only if the spell there is a default one.
        if (i == 5) badges->AddNotification(SpellUpgrade, spells[i]->SpellSlotDefinitionId());
    }
    hero.xp = 31;
    hero.keys = 4;
    player::LocalUser().softCurrency.SetAmount(100);
    return std::make_shared<SpellTreeDialogContext>(hero);
}
std::shared_ptr<SpellTreeDialogContext> AssignedSpell() {
    auto context = SpellTreeOfMaren();
    // Index 10 is even, so SpellTreeOfMaren has unlocked this spell. The tree must hold at least
    // eleven.
    context->targetSpell = context->hero->SpellTree().SpellList().at(10);
    return context;
}
std::shared_ptr<SpellTreeDialogContext> SpellTreeOfLockedHero() {
    player::Hero& hero = *MakeSampleHeroes().at(2);
    hero.level = 0;
    return std::make_shared<SpellTreeDialogContext>(hero);
}

// The name tells samples of the same dialog apart and may be empty. AchievementsDialog needs the
// sample user but no context, so its lambda uses the comma operator to make the one and return
// nullptr. DeckWith gets 6 and 4 to show both sides of the copy limit, which lies at five unlocked
// spells.
const ui::DialogSamples progressionSamples = {
    ui::Sample<SpellTreeDialog>("", SpellTreeOfMaren),
    ui::Sample<SpellTreeDialog>("Assigning", AssignedSpell),
    ui::Sample<SpellTreeDialog>("Locked", SpellTreeOfLockedHero),
    ui::Sample<QuestDetailsDialog>("New", QuestWith(-1)),
    ui::Sample<QuestDetailsDialog>("Running", QuestWith(4000)),
    ui::Sample<QuestDetailsDialog>("Finished", QuestWith(0)),
    ui::Sample<AchievementsDialog>("", [] { return MakeSampleUser(), nullptr; }),
    ui::Sample<AreaUnlockDialog>("Second", AreaAt(1)),
    ui::Sample<AreaUnlockDialog>("Third", AreaAt(2)),
    ui::Sample<AreaUnlockDialog>("Fourth", AreaAt(3)),
    ui::Sample<AreaUnlockDialog>("Fifth", AreaAt(4)),
    ui::Sample<SkinDialog>("Missing", SkinOf(3, 3, 0)),
    ui::Sample<SkinDialog>("Incomplete", SkinOf(2, 2, 0.4)),
    ui::Sample<SkinDialog>("Complete", SkinOf(1, 3, 1)),
    ui::Sample<EmoteDialog>("First", EmotesOf(0)),
    ui::Sample<EmoteDialog>("Last", EmotesOf(3)),
    ui::Sample<HeroLevelUpDialog>("Level", LevelUpOf(1, 5)),
    ui::Sample<HeroLevelUpDialog>("Top", LevelUpOf(2, 0)),
    ui::Sample<SpellDeckDialog>("Copyable", DeckWith(6)),
    ui::Sample<SpellDeckDialog>("Locked", DeckWith(4)),
    ui::Sample<SpellDeckDialog>("OfABoss", DeckWith(0, true)),
    ui::Sample<SpellDetailsDialog>("Effects", SpellOf("maren", "mirror_lake")),
    ui::Sample<SpellDetailsDialog>("Numbers", SpellOf("bram", "twin_sparks"), OpenTooltip),
    ui::Sample<SpellDetailsDialog>("Page", SpellOf("bram", "kindle"), OpenPage),
    ui::Sample<SpellDetailsDialog>("AskClan", OwnSpell(0, 0, false)),
    ui::Sample<SpellDetailsDialog>("Collect", OwnSpell(0)),
    ui::Sample<SpellDetailsDialog>("OtherRequest", OwnSpell(1)),
    ui::Sample<SpellDetailsDialog>("Cooldown", OwnSpell(0, 20'000)),
    ui::Sample<TokenDetailsDialog>("", Token("whetstone")),
};

}
}
