/*
 * Attaches a short description to developer tools, which a fixed table names as text, so no header
 * of a tool is needed here. RegisterDebuggerNotes looks up each name among the registered classes
 * and stores the note under the key of the class that it finds. Because the link is only text, the
 * compiler does not notice a renamed class: its row finds nothing, and the note is missing without
 * a message. The lookup happens once per call, so the call has to come after the registration of
 * the classes.
 */
#include "cheats/debug/debugger_notes.h"

#include "core/common/assembly_helper.h"

namespace quintara::cheats {

// Built at compile time from string literals, which live as long as the program. That is why the
// notes can be stored elsewhere as views that do not own their text; a row made from a temporary
// string would leave a dangling view.
constexpr struct {
    // Has to be the name under which the class is registered. The rows are sorted by it for the
    // reader only, as the lookup does not depend on their order.
    std::string_view component;
    // A row with one string leaves viewTemplate empty. Only DebugMenuTutorialController gives a
    // second string, because it works on in a view.
    DebuggerNote note;
} notes[] = {
    {"AdDebugger", {"Plays ads. A game that was started with --mock-shop also lets them fail."}},
    {"AreaWorldDebugger", {"Shows the map at any stage. Needs the map."}},
    {"ClanDebugger", {"Uses the clans without their screens, and posts to the clan's log."}},
    {"CurrencyAnimationDebugger", {"Lets currencies fly into the bar. Needs the menu."}},
    {"DebugMenuTutorialController",
     {"Plays a lesson of the menu, once this panel is closed.", "tutorial/lesson_debugger"}},
    {"DialogControllerDebugger", {"Opens several dialogs, keeps their stack and restores it."}},
    {"ErrorTester", {"Opens the popups that tell of errors."}},
    {"FeatureDebugger", {"Shows and overrides the status of a feature on this device."}},
    {"FriendBonusDebugger", {"Changes the friend bonus on this device only."}},
    {"GameActionDebugger", {"Reports actions for game events to the backend, which takes those of spells."}},
    {"GameOptionsDebugger", {"Shows and changes the stored options."}},
    {"HealDebugger", {"Computes a heal with modifiers of your choice."}},
    {"HeroLevelUpDebugger", {"Raises the active hero's level on this device only, and celebrates it."}},
    {"HeroProgressDebugger", {"Shows what runes do for a hero, with the shop's badge or without it."}},
    {"LocaTester", {"Tells which language a device with a given code gets."}},
    {"LocalizationDebugger", {"Tries out languages and translations."}},
    {"MainDialogContextDebugger", {"Opens the main dialog in each way that the game does."}},
    {"MapRewardDebugger", {"Plays authored changes of the map. Needs the map."}},
    {"MatchDamageDebugger", {"Logs the damage of the running match."}},
    {"MatchDestructionDebugger", {"Destroys cards of a selection. Only in a match against a bot."}},
    {"MatchResultDialogDebugger", {"Shows the result of a match that never was."}},
    {"MemoryDebugger", {"Frees memory, and changes scenes to see what they leave behind."}},
    {"MenuStateDebugger", {"Tells which states keep the menu busy."}},
    {"NotificationDebugger", {"Looks at the badges of new content, and changes them."}},
    {"PlayableEventDebugger", {"Changes a running game event, or shows a made-up one."}},
    {"PlayerProfileDeltaDebugger", {"Compares what the player has with changes entered by hand."}},
    {"QuestDetailsDialogDebugger", {"Shows a quest that the player has not got."}},
    {"SceneLoadingDebugger", {"Loads a scene behind the curtain."}},
    {"ShopPackBuilderDebugger", {"Shows how the shop would present a package."}},
    {"ShopPackDebugger", {"Finds the package that the shop would offer for a purpose."}},
    {"SpellDeckDialogTester", {"Shows a shared deck that nobody has shared."}},
    {"SpellSharingDebugger", {"Asks for spell points, gives and collects them, and resets the limits."}},
    {"SpellUnlockDebugger", {"Celebrates a spell that the player has not unlocked."}},
    {"SpellUpgradeDebugger", {"Celebrates an upgrade that the player has not bought."}},
    {"SpellbookRewardIntroDebugger", {"Opens a spellbook of any look, without a reward."}},
    {"StreamingDebugger", {"Writes the files that broadcasting software shows."}},
    {"SupportDebugger", {"Changes the number of answers that the help desk has."}},
    {"SystemObserverDebugger", {"Finds listeners and references that outlive what they belong to."}},
    {"UnlockFeatureDebugger", {"Turns the spell points of a reward into unlock tokens."}},
    {"VibrationDebugger", {"Shows each vibration as a toast, on a device that cannot vibrate."}},
    {"WinCountRewardDebugger", {"Drives the reward for victories with values of your choice. Needs the menu."}},
};

void RegisterDebuggerNotes() {
    for (const auto& [component, note] : notes) {
        // Null if no class is registered under this name yet. The row is skipped then, and a later
        // call can still add its note.
        const engine::Class* const type = engine::Classes::Find(component);
        // An assignment, so a second call replaces a note and does not add a duplicate. If two
        // rows named the same class, the later one would win.
        if (type) core::AssemblyHelper::AttributesOfTypes<DebuggerNote>()[type->key] = note;
    }
}

}
