#pragma once

#include <stdexcept>
#include <string>

namespace quintara::engine {

// Programming errors. What goes wrong outside the program (bad files, failed requests) has classes of its own.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

class NullReferenceError : public Error {
public:
    explicit NullReferenceError(std::string_view type) : Error("There is no " + std::string(type) + " to call") {}
};

class MissingArgumentError : public Error {
public:
    explicit MissingArgumentError(std::string_view argument, std::string_view why = "is missing")
        : Error(std::string(why) + " (" + std::string(argument) + ")") {}
};

class DisposedObjectError : public Error {
public:
    explicit DisposedObjectError(std::string_view object)
        : Error("Cannot use the disposed object '" + std::string(object) + "'") {}
};

class InvalidCastError : public Error {
public:
    using Error::Error;
};

class OutOfRangeError : public Error {
public:
    using Error::Error;
};

// Invalid data from outside the program. The message says where: "heroes/maren.json: decks[3].name: expected a text".
class DataError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}
