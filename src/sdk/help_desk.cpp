/*
 * Builds the help sheets and keeps the player's requests as JSON files. The setters fill `draft`,
 * which SaveRequest copies into each new file together with the text. ReadRequests is the common
 * source for the request list and both queries, and it reads the files anew each time, so an
 * answer typed into a file appears without a restart. Showing the list copies each answer to
 * `seenAnswer`, which ends its time as an update.
 */
#include "sdk/help_desk.h"

#include <algorithm>
#include <ranges>

#include "engine/log.h"
#include "engine/world.h"
#include "sdk/files.h"
#include "sdk/sheet.h"

namespace quintara::sdk {

constexpr const char* requestFilePrefix = "help-request-";

constexpr std::pair<const char*, const char*> helpArticles[] = {
    {"label_castingQuestion_help", "label_castingAnswer_help"},
    {"label_strongerQuestion_help", "label_strongerAnswer_help"},
    {"label_progressQuestion_help", "label_progressAnswer_help"},
};

void HelpDesk::Request::Describe(engine::Description<Request>& d) {
    using D = Request;
    d.Field<&D::text>("text")
        .Field<&D::answer>("answer")
        .Field<&D::seenAnswer>("seenAnswer")
        .Field<&D::user>("user")
        .Field<&D::locale>("locale")
        .Field<&D::tags>("tags")
        .Field<&D::userFields>("userFields")
        .Field<&D::ticketFields>("ticketFields");
}

// The stand-in needs no account at a help desk, so it ignores the settings.
void HelpDesk::Initialize(const std::string&, const std::string&, const std::string&) {}

// Returns the outcome at once but reports the error through Later, so a caller has to stop when
// this is true. The error is copied, so changing `failure` in the meantime does not alter the
// report.
bool HelpDesk::Fails(const ErrorHandler& onError) const {
    if (failure) Later([onError, error = *failure] { onError(error); });
    return failure.has_value();
}

void HelpDesk::SetUserFields(Fields fields, ErrorHandler onError) {
    if (!Fails(onError)) draft.userFields = std::move(fields);
}

void HelpDesk::AddUserTags(const std::vector<std::string>& tags, ErrorHandler onError) {
    if (Fails(onError)) return;
    for (const std::string& tag : tags) {
        // Keeps the order of first use and drops duplicates: adding b and c to a and b gives a, b,
        // c.
        if (std::ranges::find(draft.tags, tag) == draft.tags.end()) draft.tags.push_back(tag);
    }
}

void HelpDesk::ShowHelpCenter() {
    SheetContent sheet{.title = Translate("label_help_sheet")};
    for (const auto& [question, answer] : helpArticles) sheet.rows.push_back({Translate(question), Translate(answer)});
    sheet.buttons = {
        {Translate("button_contact_sheet"), engine::Bind(this, [this](const std::string&) { ShowContactForm(); })},
        {Translate("label_requests_sheet"), engine::Bind(this, [this](const std::string&) { ShowRequestList(); })},
    };
    Sheet::Show(std::move(sheet));
}

void HelpDesk::ShowContactForm() {
    Sheet::Show({
        .title = Translate("button_contact_sheet"),
        .text = Translate("label_contact_sheet"),
        .inputHint = Translate("label_contactHint_sheet"),
        .buttons = {{Translate("button_send_sheet"), engine::Bind<&HelpDesk::SaveRequest>(this), true},
                    {Translate("button_cancel_popUp")}},
    });
}

void HelpDesk::SaveRequest(const std::string& text) {
    auto& files = engine::The<Files>();
    Request request = draft;
    request.text = text;
    std::string name;
    // The count is only a first guess, and the loop moves on while a name is in use. With 0001 and
    // 0003 present, the count is 2, so it tries 0003 and then takes 0004. The files of all users
    // share this numbering.
    auto number = files.List(requestFilePrefix).size();
    do {
        // Four digits with leading zeros make the names sort by number up to 9999, which the order
        // of the request list relies on.
        name = engine::Format("{0}{1:D4}.json", requestFilePrefix, ++number);
    } while (files.Read(name));
    if (files.Write(name, engine::ToJson(request))) return ShowRequestList();
    Sheet::Show({.title = Translate("button_contact_sheet"), .text = Translate("label_requestNotSaved_sheet")});
}

void HelpDesk::ShowRequestList() {
    SheetContent sheet{.title = Translate("label_requests_sheet")};
    auto requests = ReadRequests();
    // The map is sorted by file name, so going backwards puts the highest number, normally the
    // newest request, on top.
    for (auto& [name, request] : requests | std::views::reverse) {
        const bool isAnswered = !request.answer.empty();
        sheet.rows.push_back(
            {request.text, isAnswered ? request.answer : Translate("label_noAnswer_sheet"), isAnswered});
        // Writes only files whose answer has changed since the list last showed it. An answer that
        // is edited later differs from `seenAnswer` again and counts as a new update.
        if (request.seenAnswer == request.answer) continue;
        request.seenAnswer = request.answer;
        engine::The<Files>().Write(name, engine::ToJson(request));
    }
    if (requests.empty()) sheet.text = Translate("label_noRequests_sheet");
    sheet.buttons = {
        {Translate("button_contact_sheet"), engine::Bind(this, [this](const std::string&) { ShowContactForm(); })}};
    Sheet::Show(std::move(sheet));
}

std::map<std::string, HelpDesk::Request> HelpDesk::ReadRequests() const {
    const auto& files = engine::The<Files>();
    std::map<std::string, Request> requests;
    for (const std::string& name : files.List(requestFilePrefix)) {
        try {
            Request request;
            engine::FromJson(request, files.Read(name).value_or(""), name);
            // SetIdentity therefore also decides which requests are visible. Those saved under
            // another identity keep their files but are left out here.
            if (request.user == draft.user) requests.emplace(name, std::move(request));
        } catch (const std::exception& error) {
            engine::Log::Warning("{0}", error.what());  // the answers are written by hand, so a file may be broken
        }
    }
    return requests;
}

void HelpDesk::GetAllRequests(engine::Callback<const std::vector<Request>&> onResult, ErrorHandler onError) {
    // Counted before the failure check, so queries that fail are included.
    ++requestQueries;
    if (Fails(onError)) return;
    // The files are read when the callback is due, not when the query is made, so changes made in
    // between are part of the result.
    Later([this, onResult] {
        std::vector<Request> requests;
        for (auto& [name, request] : ReadRequests()) requests.push_back(std::move(request));
        onResult(requests);
    });
}

void HelpDesk::GetUpdatesForDevice(engine::Callback<const std::map<std::string, int>&> onResult, ErrorHandler onError) {
    ++updateQueries;
    if (Fails(onError)) return;
    Later([this, onResult] {
        std::map<std::string, int> updates;
        // The entry is created only when there is something to count. Two pretended updates and
        // one unseen answer give 3; with neither, the map stays empty instead of holding a 0.
        if (pretendedUpdates > 0) updates["updateCount"] = pretendedUpdates;
        for (const auto& [name, request] : ReadRequests()) {
            if (!request.answer.empty() && request.answer != request.seenAnswer) ++updates["updateCount"];
        }
        onResult(updates);
    });
}

}
