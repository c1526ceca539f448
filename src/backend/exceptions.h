#pragma once

#include <stdexcept>

namespace quintara::backend {

// What went wrong with a request.
enum class EHttpErrorCode {
    Error,
    MultipleDevices,
    ServerNotReachable,
    NoNetworkConnection,
    NeedToUpdate,
    OutOfSync,
    TimeOut,
    NotYetReady,
    NotFound,
    Forbidden,
    Aborted,
    UnusableData,  // of the server inside the game; the message names the file
};

// Why the backend refused it, by the names that it sends.
enum class EBackendErrorCode {
    None,
    Silent,
    Invalid,
    NotExisting,
    InvalidToken,
    Empty,
    InvalidCharacters,
    TimedOut,
    UpdateVersion,
    ClanClosed,
    ClanFull,
    NoClanMember,
    AlreadyFullfilled,
    ScoreTooLow,
    NoTokensLeft,
    Banned,
    FriendListFull,
};

// A request that failed, or that the backend refused.
class BackendException : public std::runtime_error {
public:
    explicit BackendException(const std::string& message, EHttpErrorCode httpErrorCode = EHttpErrorCode::Error,
                              EBackendErrorCode backendErrorCode = EBackendErrorCode::None, int httpStatusCode = -1)
        : runtime_error(message),
          httpErrorCode(httpErrorCode),
          backendErrorCode(backendErrorCode),
          httpStatusCode(httpStatusCode) {}

    bool HasBackendErrorCode() const { return backendErrorCode != EBackendErrorCode::None; }
    bool HasBackendErrorCode(EBackendErrorCode code) const { return backendErrorCode == code; }
    static EBackendErrorCode GetErrorCode(const std::exception& exception) {
        const auto* const failure = dynamic_cast<const BackendException*>(&exception);
        return failure ? failure->backendErrorCode : EBackendErrorCode::None;
    }

    EHttpErrorCode httpErrorCode;
    EBackendErrorCode backendErrorCode;
    int httpStatusCode;             // -1: there was no answer
    bool isAddressUnknown = false;  // nobody knows where the server is
};

class NoInternetException : public std::runtime_error {
public:
    NoInternetException() : std::runtime_error("No internet connection.") {}
};

// The other side, or our own, ended a secure connection with a fatal alert.
class TlsFatalAlertException : public std::runtime_error {
public:
    TlsFatalAlertException(const std::string& message, int alertDescription)
        : runtime_error(message),
          alertDescription(alertDescription) {}

    int alertDescription;  // its number in the protocol
};

}
