#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/figure_image.h"
#include "match/view/arena/hero_view.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A hero on a screen of the menu. He plays an idle loop, and single animations that lead back into it. An animation
// that his skeleton does not have is ignored.
class UISpineCharacter : public match::HeroView {
public:
    static void Describe(engine::Description<UISpineCharacter>& d);

    engine::FigureImage& Skeleton() const { return *skeleton; }

    void SetScale(float scale) override;  // without a scale node it multiplies the current scale
    void SetVisible(bool isVisible) override { skeleton->SetEnabled(isVisible); }
    void SetMaterial(const engine::Material* material) override { skeleton->SetMaterial(material); }
    void SetDefaultMaterial() { SetMaterial(defaultMaterial); }
    void SetAnimated(bool isAnimated) override { GetFigure().SetEnabled(isAnimated); }
    std::shared_ptr<const engine::Picture> GetPicture() const override { return skeleton->GetPicture(); }

    void PlayIdleAnimation() { GetFigure().Play(animations.idle, true); }
    void PlaySelectAnimation() { PlayAnimationAndThenIdle(animations.select); }
    void PlayVictoryAnimation() { PlayAnimationAndThenIdle(animations.victory); }
    void PlayLevelUpAnimation() { PlayAnimationAndThenIdle(animations.levelUp); }
    void PlayQuestFinishedAnimation() { PlayAnimationAndThenIdle(animations.levelUp); }
    void PlayRandomActionAnimation();
    void PlayAnimationAndThenIdle(std::string_view animationName);
    void StopAnimations();

    bool IsValidAnimation(std::string_view animationName) const { return GetFigure().HasClip(animationName); }
    bool IsIdleAnimation() const { return GetFigure().CurrentClip() == animations.idle; }

protected:
    void OnCreated() override { defaultMaterial = &skeleton->GetMaterial(); }

private:
    struct Animations {
        static void Describe(engine::Description<Animations>& d);

        std::string idle = "Idle", victory = "Victory", select = "Victory", levelUp = "Victory";
        std::vector<std::string> actions;
    };

    void SetPicture(std::shared_ptr<const engine::Picture> picture) override { skeleton->SetPicture(picture); }
    engine::Figure& GetFigure() const { return skeleton->Object().GetOrAdd<engine::Figure>(); }

    engine::Ref<engine::FigureImage> skeleton;
    engine::Ref<engine::Transform> scaleNode;
    Animations animations;
    const engine::Material* defaultMaterial = nullptr;
};

// Lets an idle hero play one of his actions when he is tapped. A button calls PlayRandomAnimation.
class TapableCharacterWidget : public ui::AWidget {
public:
    static void Describe(engine::Description<TapableCharacterWidget>& d);

    void SetCharacter(UISpineCharacter* value) { character = value; }  // null: uses the hero below this object
    void PlayRandomAnimation();

private:
    engine::Ref<UISpineCharacter> character;
};

}
