/*
 * Checks which outcomes let a kept report go and which leave it stored for another try. TrySending
 * replaces the network: it counts its calls in the shared Tries object and fails with the failure
 * that the running case has put there. Each case sends one report, watches it outside of and
 * inside the menu, and then restarts the device to see what the store still hands over.
 */
#include "backend/kept_reports.h"

#include "backend/devices.h"

namespace quintara::backend {
namespace {

struct Tries {
    std::optional<BackendException> failure;
    int count = 0;
};

engine::Promise<> TrySending(const BackendString&) {
    auto& [failure, count] = engine::The<Tries>();
    ++count;
    return failure ? engine::Promise<>::Rejected(*failure) : engine::Promise<>::Resolved();
}

constexpr KeptReports<BackendString> reports{"test", &TrySending};

TEST(KeptReports, StayOnTheDeviceUntilTheServerHasAcceptedOrRefusedThem) {
    const auto refusal = [](EHttpErrorCode code, int status, EBackendErrorCode reason = EBackendErrorCode::None) {
        return BackendException("", code, reason, status);
    };
    const struct {
        std::optional<BackendException> failure;
        bool isKept;
        // Counts all tries up to then, with the one that Send makes before the menu opens: the 3
        // of the timeout are that one and two more.
        int triesInMenu;
    } cases[] = {
        {std::nullopt, false, 1},
        {refusal(EHttpErrorCode::OutOfSync, 400), false, 1},
        {refusal(EHttpErrorCode::Error, 413), false, 1},
        {refusal(EHttpErrorCode::OutOfSync, 400, EBackendErrorCode::Banned), true, 1},
        {refusal(EHttpErrorCode::Forbidden, 403), true, 1},
        {refusal(EHttpErrorCode::MultipleDevices, 440), true, 1},
        {refusal(EHttpErrorCode::Error, 500), true, 1},
        {BackendException("", EHttpErrorCode::TimeOut), true, 3},
    };
    for (const auto& c : cases) {
        Devices devices;
        devices.Login();
        auto& tries = engine::The<Tries>();
        tries.failure = c.failure;
        reports.Send({"report"});
        devices.Frames(40, 1);
        EXPECT_EQ(tries.count, 1) << "not outside of the menu";
        devices.OpenMenu();
        devices.Frames(30, 1);
        const std::string what = c.failure ? std::to_string(c.failure->httpStatusCode) : "accepted";
        EXPECT_EQ(tries.count, c.triesInMenu) << what;
        EXPECT_EQ(reports.Stored().size(), c.isKept) << what;

        devices.Restart();
        devices.Login();
        reports.SendStored();
        // Looked up again, because after the restart the count starts from 0 and no failure is
        // set. A kept report gives 1 and a dropped one 0.
        EXPECT_EQ(engine::The<Tries>().count, c.isKept) << what;
        EXPECT_TRUE(reports.Stored().empty()) << what;
    }
}

}
}
