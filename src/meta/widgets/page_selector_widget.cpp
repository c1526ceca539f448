/*
 * Keeps the current page and the page count, and derives the text, buttons and dots from them. The
 * buttons go through CyclePage, which works out the target page, and SetPageCount fits the old
 * page into the new count. Both end in SetCurrentPage, which stores the page, reports a change and
 * refreshes the display.
 */
#include "meta/widgets/page_selector_widget.h"

#include <algorithm>

namespace quintara::meta {

void PageSelectorWidget::Describe(engine::Description<PageSelectorWidget>& d) {
    using D = PageSelectorWidget;
    d.Base<AWidget>()
        .Fields<&D::nextButton, &D::hideSelectorWhenInactive, &D::hideAllWhenInactive, &D::wrapAround,
                &D::showTotalPages>()
        .OptionalFields<&D::previousButton, &D::pageNumber, &D::dots>()
        .Call<&D::SetPageCount>("SetPageCount");
}

void PageSelectorWidget::InitializeWidget() {
    if (previousButton) previousButton->AddListener(engine::Bind<&PageSelectorWidget::PreviousPage>(this));
    nextButton->AddListener(engine::Bind<&PageSelectorWidget::NextPage>(this));
}

void PageSelectorWidget::SetPageCount(int pages) {
    pageCount = pages;
    // Page 4 becomes 2 when 3 pages are left, and the initial -1 becomes 0. The inner max keeps
    // the upper limit from falling below 0 when there are no pages.
    SetCurrentPage(std::clamp(pageIndex, 0, std::max(pages - 1, 0)), true);
}

void PageSelectorWidget::SetCurrentPage(int page, bool dispatchEvent) {
    if (page < 0) return;
    // The page is stored before the listeners run, and the display is refreshed after them from
    // the stored page. It is therefore right even if a listener turns the page again.
    if (std::exchange(pageIndex, page) != page && dispatchEvent) OnPageChanged(page);
    UpdatePageText();
    UpdateVisuals();
}

PageSelectorWidget::EChangeDirection PageSelectorWidget::GetPossibleCycleDirection() const {
    using enum EChangeDirection;
    if (!IsActive()) return None;
    const bool hasPrevious = wrapAround || pageIndex > 0, hasNext = wrapAround || pageIndex < pageCount - 1;
    // At least two pages exist here, so one direction is always possible and Next needs no test of
    // its own.
    return hasPrevious && hasNext ? Both : hasPrevious ? Previous : Next;
}

void PageSelectorWidget::CyclePage(int step) {
    if (!IsActive()) return;
    const int page = pageIndex + step;
    const bool wraps = wrapAround && (page < 0 || page >= pageCount);
    // With 3 pages and wrapping, a step on from 2 leads to 0 and a step back from 0 leads to 2.
    // Without wrapping the page stays at the end, and no change is reported.
    SetCurrentPage(!wraps ? std::clamp(page, 0, pageCount - 1) : step < 0 ? pageCount - 1 : 0, true);
}

void PageSelectorWidget::UpdatePageText() {
    if (!pageNumber) return;
    if (showTotalPages)
        pageNumber->SetKey(PageCountKey, pageIndex + 1, pageCount);
    else
        pageNumber->SetText(ui::LocalizedNumber(pageIndex + 1));
}

void PageSelectorWidget::UpdateVisuals() {
    const EChangeDirection possible = GetPossibleCycleDirection();
    const auto update = [&](ui::BaseButton& button, EChangeDirection direction) {
        const bool isPossible = possible == direction || possible == EChangeDirection::Both;
        button.SetInteractable(isPossible);
        button.SetVisible(isPossible || !hideSelectorWhenInactive);
    };
    update(*nextButton, EChangeDirection::Next);
    if (previousButton) update(*previousButton, EChangeDirection::Previous);
    if (dots) dots->Show(pageIndex, pageCount);
    Object().SetActive(possible != EChangeDirection::None || !hideAllWhenInactive);
}

}
