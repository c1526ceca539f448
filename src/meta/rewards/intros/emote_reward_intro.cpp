/*
 * Varies the pictures and runes of an intro at random. The same method runs once at initialization
 * and again whenever the animation calls it by its registered name; the parts remember their last
 * picture between the calls.
 */
#include "meta/rewards/intros/emote_reward_intro.h"

#include <algorithm>

#include "engine/random.h"

namespace quintara::meta {

void EmoteRewardIntro::Part::Describe(engine::Description<Part>& d) { d.Fields<&Part::container>(); }

void EmoteRewardIntro::Describe(engine::Description<EmoteRewardIntro>& d) {
    using D = EmoteRewardIntro;
    d.Base<SimpleRewardIntro>()
        .Fields<&D::parts, &D::minShownRunes, &D::maxShownRunes, &D::runes>()
        .Call<&D::Event_ExchangeGraphic>("Event_ExchangeGraphic");
}

void EmoteRewardIntro::InitializeWidget() {
    // The base connects the end of the Hide state to OnHidden; without it the intro would not
    // report its end.
    SimpleRewardIntro::InitializeWidget();
    Event_ExchangeGraphic();
}

void EmoteRewardIntro::Event_ExchangeGraphic() {
    auto& random = engine::The<engine::Random>();
    for (Part& part : parts) {
        const auto& graphics = part.container->Children();
        // With 4 pictures and 3 shown last, a step of 1 to 3 leads to 0, 1 or 2.
        const int count = static_cast<int>(graphics.size());
        if (count == 0) continue;
        // a random picture, but not the same one twice in a row
        const int next = part.lastAnimatedGraphic < 0 || count == 1
                             ? random.Int(0, count)
                             : (part.lastAnimatedGraphic + random.Int(1, count)) % count;
        for (int i = 0; i < count; ++i) graphics[i]->SetActive(i == next);
        part.lastAnimatedGraphic = next;
    }
    random.Shuffle(runes);
    const int runeCount = static_cast<int>(runes.size());
    // The upper bound is exclusive, hence the + 1. With the default limits, 5 runes give 1 to 3
    // shown and 2 runes give 1 or 2.
    const int shown = random.Int(std::min(runeCount, minShownRunes), std::min(runeCount, maxShownRunes) + 1);
    for (int i = 0; i < runeCount; ++i) runes[i]->SetActive(i < shown);
}

}
