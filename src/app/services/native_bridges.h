#pragma once

// Calls the game's Android plug-in. If a call fails, that is logged and the result is false or 0.
namespace quintara::app {

namespace Connectivity {

enum class ConnectionSubType {
    NETWORK_TYPE_UNKNOWN,
    NETWORK_TYPE_GPRS,
    NETWORK_TYPE_EDGE,
    NETWORK_TYPE_UMTS,
    NETWORK_TYPE_CDMA,
    NETWORK_TYPE_EVDO_0,
    NETWORK_TYPE_EVDO_A,
    NETWORK_TYPE_1xRTT,
    NETWORK_TYPE_HSDPA,
    NETWORK_TYPE_HSUPA,
    NETWORK_TYPE_HSPA,
    NETWORK_TYPE_IDEN,
    NETWORK_TYPE_EVDO_B,
    NETWORK_TYPE_LTE,
    NETWORK_TYPE_EHRPD,
    NETWORK_TYPE_HSPAP,
};

bool IsConnected();
bool IsConnectedToWifi();
bool IsConnectedToMobile();
bool HasFastConnection();
int GetSubType();  // a ConnectionSubType, or a newer value that is not listed there

class IImpl {
public:
    virtual ~IImpl() = default;
    virtual bool IsConnected() const = 0;
    virtual bool IsConnectedToWifi() const = 0;
    virtual bool IsConnectedToMobile() const = 0;
    virtual bool HasFastConnection() const = 0;
    virtual int GetSubType() const = 0;
};

// For builds without the plug-in.
class NullImpl : public IImpl {
public:
    bool IsConnected() const override { return false; }
    bool IsConnectedToWifi() const override { return false; }
    bool IsConnectedToMobile() const override { return false; }
    bool HasFastConnection() const override { return false; }
    int GetSubType() const override { return 0; }
};

}

namespace DisplayManager {

void SetKeepScreenOn(bool on);

}

namespace AndroidVersionHelper {

namespace Versions {
constexpr int L = 21, L_1 = 22, O = 26, O_1 = 27, P = 28;
}

int GetVersion();  // the API level; 0 on a desktop
bool HasMinVersion(int requiredApiVersion);

}

}
