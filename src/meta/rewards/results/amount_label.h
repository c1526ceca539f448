#pragma once

#include <memory>
#include <string>

#include "engine/animation/clip_player.h"
#include "engine/tween.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::meta {

// A number that counts up or down, and plays an animation at each step.
class AmountLabel : public engine::Component {
public:
    static void Describe(engine::Description<AmountLabel>& d);

    void SetAmount(int amount);     // stops a running count
    void UpdateAmount(int amount);  // changes only the text
    void AnimateAmount(int startAmount, int endAmount, float duration, engine::Ease ease);
    void StopAnimation();  // keeps the current number

protected:
    void OnCreated() override;

private:
    std::string countUpClipName = "countUp", countDownClipName = "countDown";
    engine::Ref<ui::LocalizedTextComponent> amountTxt;
    engine::Ref<engine::ClipPlayer> animator;

    std::shared_ptr<ui::LocalizedNumber> amountText;
    engine::Tween count;
    int currentAmount = 0;
};

}
