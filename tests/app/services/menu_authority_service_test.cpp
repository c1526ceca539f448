/*
 * Checks that the menu has one owner at a time and passes to those waiting in order. Authorize
 * asks once, RegisterForAuthority waits with a callback, and ReleaseAuthority hands on to the next
 * whose anchor still lives.
 */
#include <gmock/gmock.h>

#include "app/core_services.h"
#include "app/services/menu_authority_service.h"

namespace quintara::app {
namespace {

class MenuAuthorityTest : public testing::Test {
protected:
    StoringWorld world;
};

TEST_F(MenuAuthorityTest, TheMenuBelongsToOneAtATime) {
    MenuAuthorityService authority;
    std::vector<engine::Living> anchors(3);
    auto gone = std::make_unique<engine::Living>();
    std::string heard;
    core::GlobalContext::GetSignal<MenuAuthorityChangedSignal>().AddListener([&] { heard += "."; });

    EXPECT_TRUE(authority.Authorize("A", anchors[0]));
    EXPECT_FALSE(authority.Authorize("B", anchors[1]));
    authority.RegisterForAuthority("A", anchors[0], [&] { heard += "A"; });
    authority.RegisterForAuthority("gone", *gone, [&] { heard += "gone"; });
    authority.RegisterForAuthority("B", anchors[1], [&] {
        heard += "B";
        authority.ReleaseAuthority(anchors[1]);  // at once
    });
    authority.RegisterForAuthority("C", anchors[2], [&] { heard += "C"; });
    gone.reset();
    // B does not hold the menu yet, so its release changes nothing and it keeps waiting.
    authority.ReleaseAuthority(anchors[1]);
    EXPECT_EQ(heard, ".A");
    // The turn skips gone, reaches B, which releases within its callback, and so comes to C.
    authority.ReleaseAuthority(anchors[0]);
    EXPECT_EQ(heard, ".A.B.C");
    EXPECT_TRUE(authority.IsAuthority(anchors[2]));
    authority.ReleaseAuthority(anchors[2]);
    EXPECT_EQ(heard, ".A.B.C.");
    EXPECT_TRUE(authority.CanBeAuthorized());
}

}
}
