/*
 * Fits interface elements to the part of the screen that notches leave free. The components take
 * the safe area, notches and ignored edges from the shared ScreenSafeArea, and change their own
 * transform, their children or their active state to match. Screen coordinates grow to the right
 * and upwards, so the top edge is at the screen's height. Results are not kept up to date by
 * themselves: the resize and update methods must run again after the screen has changed.
 */
#include "ui/safearea/safe_area_components.h"

#include <algorithm>

#include "core/logging/log_manager.h"
#include "core/messaging/global_context.h"
#include "engine/ui/screen.h"
#include "player/area_signals.h"
#include "player/game_database.h"
#include "player/game_state.h"
#include "toolbox/scene/hierarchy.h"

namespace quintara::ui {

using engine::Rect;
using engine::The;
using engine::Vector2;

void CanvasSafeArea::Describe(engine::Description<CanvasSafeArea>& d) {
    using D = CanvasSafeArea;
    d.Base<Component>()
        .Fields<&D::notchlessPadding, &D::minimumOffset, &D::referenceScreenSize, &D::ignoredEdges,
                &D::requiredOverrides>();
}

// An edge in requiredOverrides is ignored only while ScreenSafeArea ignores it as well. That is an
// extra condition, not a replacement: the edge must still be in ignoredEdges.
bool CanvasSafeArea::GetIsEdgeIgnored(EScreenEdge edge) const {
    if (Has(requiredOverrides, edge) && !Has(The<ScreenSafeArea>().IgnoredEdges(), edge)) return false;
    return Has(ignoredEdges, edge);
}

void CanvasSafeArea::ResizeToSafeArea() {
    const auto& screen = The<ScreenSafeArea>();
    // Starts from the safe area and moves ignored edges out to the screen's edge. With a width of
    // 2000 and a safe area from 100 to 1900, ignoring the left edge gives 0 to 1900.
    Vector2 low = screen.SafeArea().Min(), high = screen.SafeArea().Max();
    if (GetIsEdgeIgnored(EScreenEdge::Left)) low.x = 0;
    if (GetIsEdgeIgnored(EScreenEdge::Right)) high.x = screen.ScreenSize().x;
    if (GetIsEdgeIgnored(EScreenEdge::Top)) high.y = screen.ScreenSize().y;
    if (GetIsEdgeIgnored(EScreenEdge::Bottom)) low.y = 0;
    const Rect area{low.x, low.y, high.x - low.x, high.y - low.y};
    screen.SetAnchorsToSafeArea(GetTransform(),
                                screen.GetSafeAreaMinimum(area, minimumOffset, notchlessPadding, referenceScreenSize));
}

void UnsafeArea::Describe(engine::Description<UnsafeArea>& d) { d.Base<Component>().Fields<&UnsafeArea::screenEdge>(); }

bool UnsafeArea::IsEdgeIgnored() const { return Has(The<ScreenSafeArea>().IgnoredEdges(), screenEdge); }

void UnsafeArea::Resize() {
    // With no size or offset of its own, the rectangle is given by the anchors alone, so it covers
    // exactly the strip that SetAnchors chooses.
    GetTransform().SetSizeDelta({0, 0});
    GetTransform().SetAnchoredPosition({0, 0});
    const bool isShown = The<ScreenSafeArea>().HasSafeArea() && !IsEdgeIgnored();
    if (isShown)
        SetAnchors();
    else
        GetTransform().SetAnchors({0, 0}, {0, 0});
    // The children are switched instead of this object, which stays active itself.
    for (const auto& child : Object().Children()) child->SetActive(isShown);
}

// Covers the strip between the safe area and one screen edge, with anchors as fractions of the
// screen. If the safe area ends at 1900 of 2000 in height, the top strip reaches from 0.95 to 1.
// The edge is compared as a whole, so screenEdge must be a single edge; a combination would leave
// the anchors unchanged.
void UnsafeArea::SetAnchors() {
    const Vector2 screen = The<ScreenSafeArea>().ScreenSize();
    const Rect& safe = The<ScreenSafeArea>().SafeArea();
    const Vector2 low{safe.x / screen.x, safe.y / screen.y}, high{safe.Max().x / screen.x, safe.Max().y / screen.y};
    if (screenEdge == EScreenEdge::Top) GetTransform().SetAnchors({0, high.y}, {1, 1});
    if (screenEdge == EScreenEdge::Bottom) GetTransform().SetAnchors({0, 0}, {1, low.y});
    if (screenEdge == EScreenEdge::Left) GetTransform().SetAnchors({0, 0}, {low.x, 1});
    if (screenEdge == EScreenEdge::Right) GetTransform().SetAnchors({high.x, 0}, {1, 1});
}

void NotchSensitiveScale::Describe(engine::Description<NotchSensitiveScale>& d) {
    d.Base<Component>().Fields<&NotchSensitiveScale::useCenterOverlap>().Call<&NotchSensitiveScale::UpdateScale>(
        "UpdateScale");
}

void NotchSensitiveScale::UpdateScale() {
    engine::Transform& transform = GetTransform();
    // The full width must be restored before the corners are measured. Otherwise a repeated call
    // would measure the element as the last call had narrowed it, and it could not grow back once
    // the notch is gone.
    transform.SetWidth(originalWidth);
    const auto corners = transform.WorldCorners();
    const engine::View view = engine::ViewOf(Object());
    const Vector2 low = view.ToScreen(corners[0]), high = view.ToScreen(corners[2]);
    const float middle = (low.y + high.y) / 2;
    // With useCenterOverlap, both limits are the middle line, so a notch that touches just the
    // upper or lower part of the element has no effect.
    const float bottom = useCenterOverlap ? middle : low.y, top = useCenterOverlap ? middle : high.y;
    const float pivot = transform.Pivot().x;
    const Vector2 screen = The<ScreenSafeArea>().ScreenSize();
    float covered = 0;  // as a fraction of the screen's width
    for (Rect notch : The<ScreenSafeArea>().Notches()) {
        // Upper notches start at the top edge of the screen and must be moved down onto it.
        if (notch.y >= screen.y) notch.y -= notch.height;
        if (notch.y > top || notch.Max().y < bottom) continue;
        float width = 0;
        // The side opposite the pivot gives way, since the pivot stays in place when the width
        // changes. An element with its pivot at exactly 0.5 keeps its full width.
        if (pivot > 0.5f && notch.Max().x > low.x) width = notch.Max().x - low.x;
        if (pivot < 0.5f && notch.x < high.x) width = high.x - notch.x;
        // The largest overlap counts, not the sum. On a screen 2000 wide, 100 covered pixels give
        // 0.05, and a width of 1000 becomes 950.
        covered = std::max(covered, width / screen.x);
    }
    if (covered > 0) transform.SetWidth(originalWidth * (1 - covered));
}

void NotchSensitiveToggle::Describe(engine::Description<NotchSensitiveToggle>& d) {
    using D = NotchSensitiveToggle;
    d.Base<Component>().Fields<&D::edges, &D::requiredIgnores>().Call<&D::UpdateState>("UpdateState");
}

// If requiredIgnores is empty, edges decides alone; otherwise the edge must be in both.
bool NotchSensitiveToggle::CheckEdge(EScreenEdge screenEdge) const {
    return Has(edges, screenEdge) && (requiredIgnores == EScreenEdge{} || Has(requiredIgnores, screenEdge));
}

void NotchSensitiveToggle::UpdateState() {
    // Without edges, the active state is left as it is, even if originalState differs from it.
    if (edges == EScreenEdge{}) return;
    const auto& screen = The<ScreenSafeArea>();
    const Vector2 center = screen.ScreenSize() / 2;
    // The notch's lower left corner is compared with the centre, so one notch can count for two
    // edges. On a screen of 2000 by 1000, a notch at (0, 900) belongs to both the top and the
    // left.
    const auto isHidden = [&](const Rect& notch) {  // every notch starts at the left edge
        return (notch.y > center.y && CheckEdge(EScreenEdge::Top)) ||
               (notch.y < center.y && CheckEdge(EScreenEdge::Bottom)) ||
               (notch.x > center.x && CheckEdge(EScreenEdge::Right)) ||
               (notch.x < center.x && CheckEdge(EScreenEdge::Left));
    };
    // Notches can only hide the object: if originalState is false, it stays inactive without any
    // notch.
    Object().SetActive(originalState && std::ranges::none_of(screen.Notches(), isHidden));
}

void NotchCoverController::Describe(engine::Description<NotchCoverController>& d) {
    d.Base<Component>().Fields<&NotchCoverController::container, &NotchCoverController::allowIgnore>();
}

void NotchCoverController::OnCreated() {
    using core::GlobalContext::GetSignal;
    GetSignal<player::GameStateUpdatedSignal>().AddListener(
        engine::Bind<&NotchCoverController::UpdateAreaGraphic>(this));
    GetSignal<player::AreaUnlockedSignal>().AddListener(engine::Bind(this, [this](int) { UpdateAreaGraphic(); }));
    // UpdateAreaGraphic reads the user's area, so before the profile is loaded the first update is
    // left to the signals.
    if (core::GlobalContext::GetModel<player::IGameState>()->IsProfileLoaded()) UpdateAreaGraphic();
}

void NotchCoverController::UpdateAreaGraphic() {
    // The old cover goes first, so that repeated signals do not stack covers and each early return
    // below leaves the container empty.
    toolbox::DestroyChildren(*container);
    // The UnsafeArea is optional; without one on this object, the edge counts as not ignored.
    const auto* const area = Object().Get<UnsafeArea>();
    const bool hasNotch = The<ScreenSafeArea>().HasNotch(), isIgnored = area && area->IsEdgeIgnored();
    const bool isShown = hasNotch && !(allowIgnore && isIgnored);
    core::Logger<NotchCoverController>().LogDebug("HasNotch={0} && !(AllowIgnore={1} && IsEdgeIgnored={2}) --> {3}",
                                                  hasNotch, allowIgnore, isIgnored, isShown);
    if (!isShown) return;
    const auto& user = *core::GlobalContext::GetModel<player::IGameState>()->User();
    const auto& database = core::GlobalContext::GetModel<player::GameDatabaseModel>()->Database();
    const auto* const current = database.GetAreaDefinition(user.areaDefinitionId.Value());
    // An area that is not in the database, or has no cover asset, simply shows no cover.
    if (!current || !current->notchCoverAsset.IsSet()) return;
    engine::Instantiate(The<engine::Assets>().LoadTemplate(current->notchCoverAsset.RuntimeKey()), container.Get());
}

}
