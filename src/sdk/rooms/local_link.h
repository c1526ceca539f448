#pragma once

#include <memory>
#include <vector>

#include "engine/time.h"
#include "sdk/rooms/link.h"

namespace quintara::sdk {

// The links between one device and a server in the same process. A LocalLink consists of two queues, timed by the
// device's clock. Tests use it to simulate delays and failures of a network.
class LocalNetwork {
public:
    struct Ends {
        std::unique_ptr<ILink> device, server;
    };

    explicit LocalNetwork(const engine::Clock& clock) : clock(clock) {}
    ~LocalNetwork();  // the server still receives what the device has sent, and then sees its links closed
    LocalNetwork(const LocalNetwork&) = delete;

    Ends Connect();

    void SetDelay(double seconds) { delay = seconds; }  // in each direction, for messages that are sent from now on
    void Stall() { isStalled = true; }                  // until `Restore` nothing arrives, not even the end of a link
    void Cut();  // loses all messages on the way and closes both ends; until `Restore`, new links are closed as well
    void Restore() { isStalled = isCut = false; }  // keeps the delay

private:
    struct Pipe;
    class LocalLink;

    const engine::Clock& clock;
    double delay = 0;
    bool isStalled = false, isCut = false;
    std::vector<std::weak_ptr<Pipe>> pipes;
};

// A link that is already closed or refused.
std::unique_ptr<ILink> MakeEndedLink(ELinkState state);

}
