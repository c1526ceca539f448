#pragma once

#include <stdexcept>

namespace quintara::backend {

// Why a request failed.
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
    UnusableData,  // the files of the embedded server are unusable; the message names the file
};

// Why the backend refused a request. The names are those that the backend sends.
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

// A request failed, or the backend refused it.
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

    // Whether the server would refuse the same request again. After any other failure a later try may succeed, if need
    // be after a login, an update, or the end of a ban.
    static bool IsFinalRefusal(const std::exception& exception) {
        const auto* const failure = dynamic_cast<const BackendException*>(&exception);
        if (!failure || (failure->httpStatusCode != 400 && failure->httpStatusCode != 413)) return false;
        return !failure->HasBackendErrorCode(EBackendErrorCode::Banned) &&
               !failure->HasBackendErrorCode(EBackendErrorCode::UpdateVersion);
    }

    // True if the server has surely not received the request, so that nothing has changed there.
    bool WasNeverSent() const {
        return httpErrorCode == EHttpErrorCode::NoNetworkConnection ||
               httpErrorCode == EHttpErrorCode::ServerNotReachable;
    }

    EHttpErrorCode httpErrorCode;
    EBackendErrorCode backendErrorCode;
    int httpStatusCode;             // -1 if there was no answer
    bool isAddressUnknown = false;  // the host name could not be resolved
};

class NoInternetException : public std::runtime_error {
public:
    NoInternetException() : std::runtime_error("No internet connection.") {}
};

// A TLS connection was ended by a fatal alert, from either side.
class TlsFatalAlertException : public std::runtime_error {
public:
    TlsFatalAlertException(const std::string& message, int alertDescription)
        : runtime_error(message),
          alertDescription(alertDescription) {}

    int alertDescription;  // the alert's number in the TLS protocol
};

}
