/*
 * Shows made-up hero rewards in the rewards dialog and checks the pages for hero runes and skins.
 * Parts of a page are found by object name, and taps go through the engine's input as pointer
 * events, so a covered or misplaced button would be noticed. The skin test also fetches the user
 * again to see that the choice was stored.
 */
#include "engine/ui/finger.h"
#include "meta/profile/dialog_devices.h"
#include "meta/rewards/sample_rewards.h"

namespace quintara::meta {
namespace {

struct HeroRewards : DialogDevices {
    void Show(std::shared_ptr<player::Reward> reward) {
        ui::OpenDialog(ContextWith(std::move(reward)));
        Frames(60);
    }
    // Returns the first object with this name below the front dialog. A missing one throws with
    // its name, so callers need no null check.
    static engine::SceneObject& Part(const std::string& name) {
        for (auto* transform : Front().Object().GetAllBelow<engine::Transform>()) {
            if (transform->Object().name == name) return transform->Object();
        }
        throw engine::Error("There is no " + name);
    }
    void Tap(const engine::SceneObject& object) {
        // Press and release fall into separate frames. The middle is worked out again for the
        // release, in case the object has moved.
        for (const auto phase : {engine::EPointerPhase::Down, engine::EPointerPhase::Up}) {
            engine::The<engine::Input>().Add(engine::PointerEvent{0, phase, engine::Finger::MiddleOf(object)});
            Frames(1);
        }
    }
};

TEST_F(HeroRewards, RunesLightUpTheMilestonesThatTheyReach) {
    Show(MadeUpReward({.heroes = {.unlockingHeroes = {{.previousProgress = 0.2f, .newProgress = 0.5f}}}}));
    // Joins the names of the milestones whose content is active, in a fixed order, each followed
    // by a space.
    const auto reached = [] {
        std::string names;
        for (const char* name : {"Mana", "Portrait", "Deck"}) {
            if (Part(name).Find("Content")->IsActive()) names += name + std::string(" ");
        }
        return names;
    };
    EXPECT_EQ(reached(), "Mana ") << "the bar is still below the next one";
    // The bar has now reached 0.5: Portrait lights up, Deck lies beyond it and stays dark.
    Frames(180);
    EXPECT_EQ(reached(), "Mana Portrait ");
    EXPECT_THAT(TextsBelow(Part("Bar")), testing::ElementsAre("50%"));
}

TEST_F(HeroRewards, ACompleteSkinIsPutOnWithoutLeavingItsPage) {
    // Looks the skin up at each call, so after FetchUser it gives the present object and not one
    // from before.
    const auto skin = [] { return player::LocalUser().heroStorage.ActiveHero()->skinStorage.GetSkins().at(1).get(); };
    Cheat("unlockSkin", {skin()->Hero()->Definition().Id(), skin()->Id()});
    const auto item = std::make_shared<player::SkinFragmentReward>();
    item->skin = skin();
    item->amount = 1;
    const auto reward = std::make_shared<player::Reward>();
    reward->rewards = {item};
    Show(reward);

    Tap(Part("Equip"));
    // The dialog is still open here; only the button is used up. The tap on the title then leaves
    // the page.
    EXPECT_FALSE(Part("Equip").Get<engine::Button>()->IsInteractable());
    Frames(60);
    Tap(Part("Title"));
    Frames(60);
    EXPECT_FALSE(IsOpen<RewardsDialog>());
    FetchUser();
    EXPECT_TRUE(skin()->IsActive()) << "the server knows it, too";

    const auto lockedHero = [] {
        const auto& heroes = player::LocalUser().heroStorage.GetHeroes();
        return std::ranges::find_if(heroes, [](const auto& hero) { return hero->IsLocked(); })->get();
    };
    Cheat("unlockSkin", {lockedHero()->Definition().Id(), lockedHero()->skinStorage.GetSkins().at(1)->Id()});
    // The reward holds the same item by shared pointer, so changing its skin is enough to show the
    // reward again.
    item->skin = lockedHero()->skinStorage.GetSkins().at(1).get();
    Show(reward);
    EXPECT_FALSE(Part("Equip").IsActive()) << "the player doesn't have this hero yet";
}

}
}
