#pragma once

#include <memory>

#include "app/services/timer_service.h"
#include "engine/ui/input/pointer.h"
#include "social/clans/log/clan_log_message.h"
#include "toolbox/layout/list_layouts.h"
#include "ui/localization/localized_text_component.h"

namespace quintara::engine {
class Animator;
}
namespace quintara::match {
class EmoteAnchor;
}
namespace quintara::meta {
class AsyncHeroAnchorUI;
class AsyncImage;
class HeroRankWidget;
class ReplayListCellRenderer;
class SpellDeckPreviewWidget;
}
namespace quintara::ui {
class BaseButton;
}

// The cells of the clan log (templates clans/log/...). That for spell points is in spell_sharing_cell.h.
namespace quintara::social {

class ScalingTextField;

using ClanLogCell = toolbox::DynamicCellRenderer<ClanLogMessage>;

// What a member has written. The cell is as high as the text.
class TextClanLogCellRenderer : public ClanLogCell, public toolbox::ICellSizeProvider {
public:
    static void Describe(engine::Description<TextClanLogCellRenderer>& d);
    engine::Vector2 GetCellSize(const toolbox::CellData& data, int fixedAxis, float fixedSize) override;

protected:
    void InitializeWidget() override;
    void OnDataApplied(ClanLogMessage& entry) override;
    void OnDataUpdated() override;
    void OnDataReleased(ClanLogMessage&) override;

private:
    void UpdateAgeText();

    engine::Ref<ui::LocalizedTextComponent> senderTxt, memberLevelTxt, timerTxt;
    engine::Ref<ScalingTextField> messageTxt;
    engine::Ref<ui::BaseButton> clickArea;
    bool localPlayer = false;
    app::TimerHandle timerHandle;
};

// Reports an event that concerns a member. A tap shows the member's profile.
class EventClanLogCellRenderer : public ClanLogCell {
public:
    static void Describe(engine::Description<EventClanLogCellRenderer>& d);

protected:
    void InitializeWidget() override;
    void OnDataApplied(ClanLogMessage& entry) override;
    virtual ui::SharedText GetText(const ClanLogMessage& entry) const;

private:
    engine::Ref<ui::LocalizedTextComponent> nameTxt;  // null where the text itself contains the name
    engine::Ref<ui::LocalizedTextComponent> messageTxt;
    engine::Ref<ui::BaseButton> button;
};

class AreaUnlockClanLogCellRenderer : public EventClanLogCellRenderer {
public:
    static void Describe(engine::Description<AreaUnlockClanLogCellRenderer>& d);

protected:
    void OnDataApplied(ClanLogMessage& entry) override;
    void OnDataReleased(ClanLogMessage&) override;
    ui::SharedText GetText(const ClanLogMessage& entry) const override;

private:
    engine::Ref<meta::AsyncImage> areaIcon;
};

class SkillRankEventClanLogCellRenderer : public EventClanLogCellRenderer {
public:
    static void Describe(engine::Description<SkillRankEventClanLogCellRenderer>& d);

protected:
    void OnDataApplied(ClanLogMessage& entry) override;
    void OnDataReleased(ClanLogMessage&) override;
    ui::SharedText GetText(const ClanLogMessage&) const override;

private:
    engine::Ref<meta::HeroRankWidget> rankTxt;
    engine::Ref<ui::LocalizedTextComponent> heroNameTxt;
    engine::Ref<meta::AsyncHeroAnchorUI> heroAnchor;
};

// Plays its emote once when it appears, and with each tap.
class EmoteClanLogCellRenderer : public ClanLogCell {
public:
    static void Describe(engine::Description<EmoteClanLogCellRenderer>& d);

protected:
    void InitializeWidget() override;
    void OnDataApplied(ClanLogMessage& entry) override;
    void OnDataReleased(ClanLogMessage&) override;

private:
    void Play();
    void FinishPlaying();

    engine::Ref<match::EmoteAnchor> emoteAnchor;
    engine::Ref<ui::LocalizedTextComponent> senderTxt;
    engine::Ref<ui::BaseButton> clickArea;
    engine::Ref<engine::Animator> animator;  // with the bool "Play" and the state "Idle"
    bool localPlayer = false;
};

class SpellDeckClanLogCellRenderer : public ClanLogCell {
public:
    static void Describe(engine::Description<SpellDeckClanLogCellRenderer>& d);

protected:
    void InitializeWidget() override;
    void OnDataApplied(ClanLogMessage& entry) override;
    void OnDataReleased(ClanLogMessage&) override;

private:
    void OnClicked();

    engine::Ref<meta::AsyncHeroAnchorUI> heroAnchor;
    engine::Ref<ui::LocalizedTextComponent> playerNameTxt, descriptionTxt;
    engine::Ref<ui::BaseButton> clickArea;
    engine::Ref<meta::SpellDeckPreviewWidget> deckWidget;
};

// Shows a match that a member has shared. The result stays hidden until the player may know it.
class ReplayClanLogCellRenderer : public ClanLogCell, public engine::IPointerClick {
public:
    static void Describe(engine::Description<ReplayClanLogCellRenderer>& d);
    void OnPointerClick(const engine::Pointer&) override { ShowReplay(); }

protected:
    void InitializeWidget() override;
    void OnDataApplied(ClanLogMessage& entry) override;
    void OnDataReleased(ClanLogMessage&) override;

private:
    void UpdateCell();
    void OnReplayResultShown(const std::string& matchId);
    void ShowReplay();

    engine::Ref<ui::LocalizedTextComponent> senderTxt;
    engine::Ref<meta::ReplayListCellRenderer> replayCell;
    std::shared_ptr<player::MatchData> match;  // null while the cell is unused
};

// A member who is waiting for an opponent for a training match.
class BattleRequestClanLogCellRenderer : public ClanLogCell {
public:
    static void Describe(engine::Description<BattleRequestClanLogCellRenderer>& d);

protected:
    void InitializeWidget() override;
    void OnDataApplied(ClanLogMessage& entry) override;

private:
    engine::Ref<ui::LocalizedTextComponent> nameTxt;
    engine::Ref<ui::BaseButton> acceptButton;
};

}
