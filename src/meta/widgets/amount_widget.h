#pragma once

#include "toolbox/routines/clocks.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// A number that counts to each new value. It always ends on exactly the last value. While the widget is disabled, it
// shows that value without counting.
class AmountWidget : public ui::AWidget, public engine::IPerFrame {
public:
    static void Describe(engine::Description<AmountWidget>& d);

    bool IsInTransition() const { return amountInterpolator.IsRunning(); }
    int TargetAmount() const { return currentTargetAmount; }

    void SetAmount(int amount);
    void AnimateAmount(int targetAmount, float duration);  // its change is added to counts that still run

    // For an amount that is known now but counted later, when its particles arrive: AnnounceAmount returns its version.
    // AnimateAnnouncedAmount does nothing if a newer version was shown in between.
    int AnnounceAmount() { return ++announcedVersion; }
    void AnimateAnnouncedAmount(int version, int targetAmount, float duration);

    void OnFrame() override;

protected:
    virtual void UpdateText(float amount) = 0;
    void OnDisabled() override;

private:
    void FinishCounting();

    toolbox::NumberInterpolator amountInterpolator;
    float currentAmount = 0;
    int currentTargetAmount = 0;
    int announcedVersion = 0, shownVersion = 0;
};

}
