/*
 * Adds dots until there is one for each page, then sets which are visible and which is marked.
 */
#include "meta/widgets/page_dots.h"

namespace quintara::meta {

void PageDots::Describe(engine::Description<PageDots>& d) { d.Base<AWidget>().Fields<&PageDots::dotTemplate>(); }

void PageDots::Show(int currentPage, int pageCount) {
    while (std::ssize(Object().Children()) < pageCount) engine::Instantiate(*dotTemplate, &Object());
    // Dots are kept for reuse: going from 5 pages to 3 hides dots 3 and 4.
    for (int page = 0; page < std::ssize(Object().Children()); ++page) {
        engine::SceneObject& dot = *Object().Children()[page];
        dot.SetActive(pageCount > 1 && page < pageCount);
        dot.Find("Current")->SetActive(page == currentPage);
    }
}

}
