/*
 * Tests the level-up dialog of the active hero: however it is closed, its callback runs once, and
 * the experience particles that fly when it opens are gone a little later.
 */
#include "meta/progression/heroes/hero_level_up_dialog.h"

#include "meta/profile/dialog_devices.h"
#include "meta/progression/heroes/currency_particle_animator.h"
#include "player/hero.h"

namespace quintara::meta {
namespace {

struct HeroLevelUp : DialogDevices {
    void OpenIt() {
        player::Hero& hero = *player::LocalUser().heroStorage.ActiveHero();
        hero.level = 4;
        Open<HeroLevelUpDialog>(std::make_shared<HeroLevelUpDialogContext>(hero, [this] { ++closed; }));
    }

    int closed = 0;
};

TEST_F(HeroLevelUp, CallsBackOnceHoweverItIsClosed) {
    const std::function<void()> ways[] = {
        [] { Press("Shade"); },
        [] { ui::CloseDialog<HeroLevelUpDialog>(); },
        [&] { Back(); },
    };
    for (const auto& close : ways) {
        OpenIt();
        Press("Shade");  // too early
        Frames(90);
        // The early press has had 90 frames to take effect, so a counter of 0 shows that it was
        // ignored.
        EXPECT_EQ(std::exchange(closed, 0), 0);
        close();
        Frames(60);
        EXPECT_EQ(std::exchange(closed, 0), 1);
        EXPECT_FALSE(IsOpen<HeroLevelUpDialog>());
    }
}

TEST_F(HeroLevelUp, ExperienceFliesToTheHero) {
    OpenIt();
    // This refers to the live particle list, so its size follows the frames without being fetched
    // again.
    const auto& experience =
        engine::Ref(Front().Object().GetBelow<toolbox::ParticleAttractorModule>())->ParticleSystem()->Particles();
    EXPECT_EQ(experience.size(), 14);
    Frames(60);
    EXPECT_EQ(experience.size(), 0);
    auto& animator = *Front().Object().Get<CurrencyParticleAnimator>();
    // Even an amount of 0 gives one particle, and 1000 gives no more than 100. StopParticles keeps
    // the first round out of the second count.
    for (const auto& [amount, count] : {std::pair(0, 1), {1000, 100}}) {
        animator.SpawnParticles(amount);
        EXPECT_EQ(experience.size(), count);
        animator.StopParticles();
    }
    Back();
    Frames(60);  // the callback needs this fixture
}

}
}
