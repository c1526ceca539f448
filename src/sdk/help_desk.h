#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/description.h"
#include "sdk/stand_in.h"

namespace quintara::sdk {

// Shows the help texts, and saves each request of the player in a file "help-request-N.json". Nothing is sent anywhere.
// If somebody writes an answer into such a file, it counts as an update until the request list has shown it.
class HelpDesk : public StandIn {
public:
    using Fields = std::map<std::string, std::string>;
    using ErrorHandler = engine::Callback<const ServiceError&>;

    struct Request {
        static void Describe(engine::Description<Request>& d);

        std::string text, answer, seenAnswer;
        std::string user, locale;
        std::vector<std::string> tags;
        Fields userFields, ticketFields;
    };

    void Initialize(const std::string& url, const std::string& appId, const std::string& clientId);
    void SetIdentity(std::string userToken) { draft.user = std::move(userToken); }
    void SetUserLocale(std::string code) { draft.locale = std::move(code); }

    // These apply to all later requests.
    void SetUserFields(Fields fields, ErrorHandler onError);
    void AddUserTags(const std::vector<std::string>& tags, ErrorHandler onError);
    void SetTicketFields(Fields fields) { draft.ticketFields = std::move(fields); }

    void ShowHelpCenter();
    void ShowRequestList();

    void GetAllRequests(engine::Callback<const std::vector<Request>&> onResult, ErrorHandler onError);
    // The result has the entry "updateCount" if there are updates.
    void GetUpdatesForDevice(engine::Callback<const std::map<std::string, int>&> onResult, ErrorHandler onError);

    std::optional<ServiceError> failure;  // if set, every call that can fail does so
    int requestQueries = 0, updateQueries = 0;
    int pretendedUpdates = 0;  // added to the real number, for developers

private:
    bool Fails(const ErrorHandler& onError) const;
    std::map<std::string, Request> ReadRequests() const;  // the requests of the current user, by file name
    void ShowContactForm();
    void SaveRequest(const std::string& text);

    Request draft;
};

}
