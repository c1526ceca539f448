#pragma once

#include <stdexcept>

namespace quintara::backend {

// A request that failed, or that the backend refused.
class BackendException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class NoInternetException : public std::runtime_error {
public:
    NoInternetException() : std::runtime_error("No internet connection.") {}
};

// The other side, or our own, ended a secure connection with a fatal alert.
class TlsFatalAlertException : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}
