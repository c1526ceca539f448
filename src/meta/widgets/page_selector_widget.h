#pragma once

#include "meta/widgets/page_dots.h"
#include "ui/localization/localized_text_component.h"
#include "ui/widgets/base_button.h"

namespace quintara::meta {

// Pages through a view with a "next" and a "previous" button. Pages are counted from 0 and shown from 1.
class PageSelectorWidget : public ui::AWidget {
public:
    enum class EChangeDirection { None, Previous, Next, Both };  // bits

    static constexpr char PageCountKey[] = "label_generic_count_max";

    static void Describe(engine::Description<PageSelectorWidget>& d);

    void SetPageCount(int pages);  // a current page beyond the end becomes the last one
    void SetCurrentPage(int page, bool dispatchEvent);
    int CurrentPage() const { return pageIndex; }  // -1 until a page or a count is set
    bool IsActive() const { return pageCount > 1; }

    void NextPage() { CyclePage(1); }
    void PreviousPage() { CyclePage(-1); }
    EChangeDirection GetPossibleCycleDirection() const;

    engine::CallbackList<int> OnPageChanged;

protected:
    void InitializeWidget() override;

private:
    void CyclePage(int step);
    void UpdatePageText();
    void UpdateVisuals();

    engine::Ref<ui::BaseButton> nextButton, previousButton;
    engine::Ref<ui::LocalizedTextComponent> pageNumber;
    engine::Ref<PageDots> dots;
    bool hideSelectorWhenInactive = false;  // hides a button that leads nowhere
    bool hideAllWhenInactive = false;       // hides the whole widget while there is one page or none
    bool wrapAround = true;
    bool showTotalPages = false;

    int pageIndex = -1, pageCount = 0;
};

}
