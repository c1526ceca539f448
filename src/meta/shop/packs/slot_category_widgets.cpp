/*
 * Puts the packages of a shop category into a set of slots and keeps them in step with the list in
 * the base class. In the plain and the free variant a package goes to the slot reserved for it, so
 * list changes touch one slot at a time. The paged variant ignores reservations: the slots are a
 * window on the list, filled from the page's first index. Its cards, page count and background
 * rows depend on each other, so slots are filled before pages are counted and rows revealed.
 */
#include "meta/shop/packs/slot_category_widgets.h"

#include "meta/shop/packages/shop_pack_vendor.h"

namespace quintara::meta {

void SlotCategoryWidget::Describe(engine::Description<SlotCategoryWidget>& d) {
    using D = SlotCategoryWidget;
    // The animator may stay unset, so each use of it checks for null, while the builder is
    // required.
    d.Base<ShopCategoryWidget>().Fields<&D::slots, &D::packBuilder>().OptionalFields<&D::packAnimator>();
}

void SlotCategoryWidget::InitializeWidget() {
    for (const auto& slot : slots) {
        slot->Initialize();
        slot->SetClickCallback([](const SharedPackage& package) { ShopPackVendor().InitiatePurchase(package); });
        if (packAnimator) packAnimator->Register(*slot);
    }
}

// Compares addresses, so an equal copy of a package is not found. Empty slots hold null and can't
// match.
ShopSlotWidget* SlotCategoryWidget::GetSlot(const ShopPackage& package) const {
    const auto found = std::ranges::find(slots, &package, [](const auto& slot) { return slot->Package().get(); });
    return found == slots.end() ? nullptr : found->Get();
}

ShopSlotWidget* SlotCategoryWidget::GetSlot(player::EShopPlacement placement) const {
    const auto found = std::ranges::find(slots, placement, [](const auto& slot) { return slot->Placement(); });
    return found == slots.end() ? nullptr : found->Get();
}

// Falls back to the reserved slot, so that the shop can scroll to a package that its slot doesn't
// show yet.
engine::Transform* SlotCategoryWidget::GetPackageAnchor(const ShopPackage& package) const {
    ShopSlotWidget* const slot = GetSlot(package);
    ShopSlotWidget* const place = slot ? slot : GetReservedSlot(package);
    return place ? &place->GetTransform() : nullptr;
}

// A package without a reserved slot is skipped here and stays undrawn.
void SlotCategoryWidget::AddPackageImpl(const SharedPackage& package) {
    if (ShopSlotWidget* const slot = GetReservedSlot(*package)) slot->SetContent(package, *packBuilder);
}

void SlotCategoryWidget::UpdatePackageImpl(const SharedPackage& package) {
    ShopSlotWidget* const slot = GetSlot(*package);
    if (slot && slot->Element()) slot->Element()->UpdatePackage();
}

// Clears the slot at once, because a package outside of the catalogue can't be bought.
void SlotCategoryWidget::RemovePackageImpl(const SharedPackage& package) {
    if (ShopSlotWidget* const slot = GetSlot(*package)) slot->Clear();
}

void SlotCategoryWidget::Relayout() {
    for (const auto& slot : slots) slot->Relayout();
}

void SlotCategoryWidget::UpdateVisibility(bool visible) {
    if (packAnimator) visible ? packAnimator->StartAnimation(false, true) : packAnimator->StopAnimations();
}

// Without `highlight` nothing happens here, but the paged variant still turns to the package's
// page.
void SlotCategoryWidget::FocusPackageImpl(const SharedPackage& package, bool highlight) {
    ShopSlotWidget* const slot = GetSlot(*package);
    if (slot && highlight) slot->Highlight();
}

ShopSlotWidget* FreePackCategoryWidget::GetReservedSlot(const ShopPackage& package) const {
    const auto* const offer = package.GetContext<AdOfferShopPackageContext>();
    if (!offer) return SlotCategoryWidget::GetReservedSlot(package);
    // Counts down only at slots for ad offers, because the placement is tested first. With
    // `offerIndex` 1, the first such slot sees 1 and lowers it to 0, and the second sees 0 and is
    // returned. Null if there are too few.
    int offersBefore = offer->offerIndex;
    for (const auto& slot : slots) {
        if (slot->Placement() == player::EShopPlacement::AdOffer && offersBefore-- == 0) return slot.Get();
    }
    return nullptr;
}

void PagedCategoryWidget::Describe(engine::Description<PagedCategoryWidget>& d) {
    using D = PagedCategoryWidget;
    d.Base<SlotCategoryWidget>().Fields<&D::pageSelector>().OptionalFields<&D::backgroundRows>();
}

void PagedCategoryWidget::InitializeWidget() {
    SlotCategoryWidget::InitializeWidget();
    pageSelector->OnPageChanged.Add(engine::Bind<&PagedCategoryWidget::ShowPage>(this));
}

int PagedCategoryWidget::VisiblePacks() const {
    return static_cast<int>(std::ranges::count_if(slots, [](const auto& slot) { return !slot->IsEmpty(); }));
}

// The current page may have empty slots. No card moves while the player looks, so they are only filled when the page
// changes or comes into view again. The other packages need pages of their own until then.
int PagedCategoryWidget::PageCount() const {
    // Counts the filled slots as one page and rounds the rest up to full pages. With 6 slots, 12
    // packages and 5 of them shown, 7 others need (7 + 5) / 6 = 2 pages, so the result is 3,
    // although 2 pages would hold all 12. At least one slot is needed, as the page size is a
    // divisor.
    const int shown = VisiblePacks(), others = static_cast<int>(GetPackages().size()) - shown;
    const int pageSize = static_cast<int>(slots.size());
    return (others + pageSize - 1) / pageSize + (shown > 0 ? 1 : 0);
}

// Slots aren't reserved here, so a package on another page has no anchor until `FocusPackage`
// turns to its page.
engine::Transform* PagedCategoryWidget::GetPackageAnchor(const ShopPackage& package) const {
    ShopSlotWidget* const slot = GetSlot(package);
    return slot ? &slot->GetTransform() : nullptr;
}

// Slots past the end of the list are cleared. With 6 slots and 8 packages, starting at 6 fills two
// slots and clears four. The page count has to follow the loop, because it depends on how many
// slots are filled.
void PagedCategoryWidget::Fill(int firstPackage) {
    const auto& packages = GetPackages();
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const std::size_t index = firstPackage + i;
        index < packages.size() ? slots[i]->SetContent(packages[index], *packBuilder) : slots[i]->Clear();
    }
    pageSelector->SetPageCount(PageCount());
    if (IsVisible()) RevealRows();
}

// A start past the end becomes 0, which also keeps the iterator in `Shows` inside the list. With 6
// slots and 8 packages, page 1 starts at 6, while page 2 would start at 12 and gives 0.
int PagedCategoryWidget::FirstPackage(int page) const {
    const int first = page * static_cast<int>(slots.size());
    return first < static_cast<int>(GetPackages().size()) ? first : 0;
}

bool PagedCategoryWidget::Shows(int page) const {
    std::vector<SharedPackage> expected(GetPackages().begin() + FirstPackage(page), GetPackages().end());
    // Cuts the list to one page or pads it with null, which equals the content of an empty slot.
    expected.resize(slots.size());
    return std::ranges::equal(slots, expected, {}, [](const auto& slot) { return slot->Package(); });
}

void PagedCategoryWidget::ShowPage(int page) {
    pageSelector->SetCurrentPage(page, false);
    Fill(FirstPackage(page));  // may go back to the last page that there is
    // Out of view no animation starts here, since `UpdateVisibility` starts one when the category
    // appears.
    if (packAnimator && IsVisible()) packAnimator->StartAnimation(true, true);
}

// Takes the first empty slot, whatever the package's place in the list. If that leaves the cards
// out of order, `Shows` notices when the category next comes into view and the page is filled
// again.
void PagedCategoryWidget::AddPackageImpl(const SharedPackage& package) {
    const auto free = std::ranges::find_if(slots, [](const auto& slot) { return slot->IsEmpty(); });
    if (free != slots.end()) (*free)->SetContent(package, *packBuilder);
    pageSelector->SetPageCount(PageCount());
}

void PagedCategoryWidget::RemovePackageImpl(const SharedPackage& package) {
    SlotCategoryWidget::RemovePackageImpl(package);
    // Gaps are left alone while other cards remain. Once the last card is gone, the first page is
    // filled afresh.
    VisiblePacks() == 0 ? ShowPage(0) : pageSelector->SetPageCount(PageCount());
}

void PagedCategoryWidget::UpdateVisibility(bool visible) {
    SlotCategoryWidget::UpdateVisibility(visible);
    if (!visible) return;
    // A current page below 0 counts as the first page.
    const int page = std::max(pageSelector->CurrentPage(), 0);
    Shows(page) ? RevealRows() : ShowPage(page);
}

// Rows are only switched on here, so one stays when its slots are cleared. `maxShowedRow` is the
// last row switched on, and the search resumes behind it, at row 0 for the initial -1.
void PagedCategoryWidget::RevealRows() {
    const std::size_t rows = backgroundRows.size();
    if (rows == 0) return;
    // Rounded up so that the rows cover every slot. 7 slots in 3 rows give 3 per row, and the
    // limits below cut the last row to the one slot at index 6.
    const std::size_t slotsPerRow = (slots.size() + rows - 1) / rows;
    for (std::size_t row = maxShowedRow + 1; row < rows; ++row) {
        const auto isFilled = [](const auto& slot) { return !slot->IsEmpty(); };
        const auto begin = slots.begin() + std::min(row * slotsPerRow, slots.size());
        const auto end = slots.begin() + std::min((row + 1) * slotsPerRow, slots.size());
        if (std::none_of(begin, end, isFilled)) continue;
        backgroundRows[row]->SetActive(true);
        maxShowedRow = static_cast<int>(row);
    }
}

void PagedCategoryWidget::FocusPackageImpl(const SharedPackage& package, bool highlight) {
    const auto index = std::ranges::find(GetPackages(), package) - GetPackages().begin();
    // The page must be turned first, since the highlight only finds packages that are in a slot.
    // With 6 slots, index 8 is on page 1, in the third slot.
    ShowPage(static_cast<int>(index) / static_cast<int>(slots.size()));
    SlotCategoryWidget::FocusPackageImpl(package, highlight);
}

void PagedCategoryWidget::UpdatePackageOrderImpl() { ShowPage(std::max(pageSelector->CurrentPage(), 0)); }

}
