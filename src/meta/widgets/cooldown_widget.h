#pragma once

#include <memory>
#include <string>

#include "player/cooldowns.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/awidget.h"

namespace quintara::meta {

// Shows the time that is left of a cooldown, and another text while none runs.
class CooldownWidget : public ui::AWidget {
public:
    class ITextBuilder {
    public:
        virtual ~ITextBuilder() = default;
        virtual ui::SharedText Build(engine::TimeSpan timeLeft) = 0;
    };

    // Shows the time as in "2h 5m".
    class DefaultBuilder : public ITextBuilder {
    public:
        explicit DefaultBuilder(int maxUnitCount = 2);
        ui::SharedText Build(engine::TimeSpan timeLeft) override;

    protected:
        std::shared_ptr<ui::LocalizedTimerWithUnits> timer;
    };

    // Inserts the time into a localized text.
    class LabeledCooldownBuilder : public DefaultBuilder {
    public:
        explicit LabeledCooldownBuilder(std::string key, int maxUnitCount = 2);
        ui::SharedText Build(engine::TimeSpan timeLeft) override;

    private:
        ui::SharedText label;
    };

    static void Describe(engine::Description<CooldownWidget>& d);

    void SetCooldown(player::Cooldown* value);
    void ClearCooldown() { SetCooldown(nullptr); }
    void SetTextBuilder(std::unique_ptr<ITextBuilder> builder) { textBuilder = std::move(builder); }
    void SetNoCooldownText(ui::SharedText text);

protected:
    void OnEnabled() override;
    void OnDisabled() override { Unregister(); }

private:
    void Register();
    void Unregister();
    void OnUpdated(engine::TimeSpan) { UpdateText(); }
    void UpdateText();

    engine::Ref<ui::LocalizedTextComponent> timerTxt;
    engine::Ref<player::Cooldown> cooldown;
    std::unique_ptr<ITextBuilder> textBuilder;  // a DefaultBuilder, made when it is first needed
    ui::SharedText noCooldownText = ui::EmptyText();
};

}
