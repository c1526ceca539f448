#pragma once

#include <memory>
#include <vector>

#include "engine/time.h"
#include "sdk/rooms/link.h"

namespace quintara::sdk {

// The links between one device and a server in the same process. A LocalLink is two queues on the device's clock. Tests
// do to them what a real network does.
class LocalNetwork {
public:
    struct Ends {
        std::unique_ptr<ILink> device, server;
    };

    explicit LocalNetwork(const engine::Clock& clock) : clock(clock) {}
    ~LocalNetwork();  // the server still gets what the device has sent, and then finds its links closed
    LocalNetwork(const LocalNetwork&) = delete;

    Ends Connect();

    void SetDelay(double seconds) { delay = seconds; }  // each way, for what is sent from now on
    void Stall() { isStalled = true; }                  // nothing arrives until Restore, not even a closing
    void Cut();  // what is under way is lost, both ends find their links closed, and so are new ones until Restore
    void Restore() { isStalled = isCut = false; }  // the delay stays

private:
    struct Pipe;
    class LocalLink;

    const engine::Clock& clock;
    double delay = 0;
    bool isStalled = false, isCut = false;
    std::vector<std::weak_ptr<Pipe>> pipes;
};

// A link that has ended before it was open.
std::unique_ptr<ILink> MakeEndedLink(ELinkState state);

}
