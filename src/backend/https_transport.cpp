/*
 * Carries out HTTP transfers with libcurl's multi interface, without blocking the main thread
 * during play. Send adds a CurlTransfer to the list, and Poll then drives all of them, posting
 * itself to the main thread again as long as any remain. A finished transfer posts its result to
 * its callback and is removed. The transfers share one multi handle, which must outlive them. Only
 * the destructor waits, for about a second at most.
 */
#include "backend/https_transport.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <list>

#include "engine/enum_names.h"
#include "engine/main_thread.h"
#include "engine/world.h"
#include "sdk/rooms/socket_link.h"

namespace quintara::backend {

namespace {

// This is 16,777,216 bytes, counted after decompression, because libcurl passes on decoded data.
constexpr std::size_t maxAnswerBytes = 16 << 20;

// One transfer, and all data that libcurl refers to while it runs.
class CurlTransfer {
public:
    CurlTransfer(CURLM* multi, const Transfer& transfer, std::string certificate, Transport::Completion onFinished)
        : multi(multi),
          onFinished(std::move(onFinished)) {
        if (!easy) throw std::bad_alloc();
        SetRequest(transfer);
        // The copy flag is needed because the certificate string ends with this constructor,
        // before the handshake takes place.
        curl_blob trusted{certificate.data(), certificate.size(), CURL_BLOB_COPY};
        Set(CURLOPT_CAINFO_BLOB, &trusted);
        Set(CURLOPT_CAINFO, static_cast<char*>(nullptr));  // do not trust the system's certificate authorities
        Set(CURLOPT_CAPATH, static_cast<char*>(nullptr));
        Set(CURLOPT_SSL_VERIFYPEER, 1L);
        Set(CURLOPT_SSL_VERIFYHOST, 2L);
        Set(CURLOPT_PROTOCOLS_STR, "https");
        Set(CURLOPT_PROXY, "");
        // OnHeader relies on the length of this version's status line.
        Set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_1));
        Set(CURLOPT_FORBID_REUSE, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L);  // a timeout must not wait for the thread that resolves the host name
        Set(CURLOPT_CONNECTTIMEOUT_MS, Milliseconds(transfer.connectTimeout));
        Set(CURLOPT_TIMEOUT_MS, Milliseconds(transfer.timeout));
        Set(CURLOPT_ACCEPT_ENCODING, "gzip");
        Set(CURLOPT_ERRORBUFFER, errorText);
        Set(CURLOPT_WRITEFUNCTION, &OnBody);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_HEADERFUNCTION, &OnHeader);
        Set(CURLOPT_HEADERDATA, this);
        // Comes last, so that the transfer can only start with all options set.
        curl_multi_add_handle(multi, easy);
    }
    ~CurlTransfer() {
        // The order matters: the handle leaves the multi handle before it is freed, and the header
        // list is freed last because libcurl refers to it without copying it.
        curl_multi_remove_handle(multi, easy);
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }
    // Libcurl holds pointers to this object and to errorText, so it must never change its address.
    // That is also why the transport keeps its transfers in a std::list.
    CurlTransfer(const CurlTransfer&) = delete;
    CurlTransfer& operator=(const CurlTransfer&) = delete;

    CURL* Handle() const { return easy; }

    void Complete(CURLcode code) {
        using enum TransferResult::EState;
        if (code == CURLE_OK) return Deliver(Answered());
        const std::string message = *errorText ? errorText : curl_easy_strerror(code);
        if (code != CURLE_OPERATION_TIMEDOUT)
            return Deliver({.state = Error, .cause = CauseOf(code), .message = message});
        // Libcurl reports one code for both time limits. If no byte of the request was sent, the
        // server cannot have acted on it, and the result is ConnectionTimedOut, which can be
        // repeated without risk of a double effect.
        long sentBytes = 0;
        curl_easy_getinfo(easy, CURLINFO_REQUEST_SIZE, &sentBytes);
        Deliver({.state = sentBytes == 0 ? ConnectionTimedOut : TimedOut, .message = message});
    }

    void Deliver(TransferResult final) const {
        // The closure has its own copies of callback and result, because the callers destroy the
        // transfer right after this.
        engine::The<engine::MainThread>().Post([call = onFinished, final = std::move(final)] { call(final); });
    }

private:
    // Libcurl reads the value through variable arguments, without conversion. The type must
    // therefore match the option exactly, for instance 1L and not 1.
    template<class T> void Set(CURLoption option, T value) { curl_easy_setopt(easy, option, value); }
    // Libcurl takes 0 as "no timeout".
    static long Milliseconds(float seconds) { return std::max(1L, static_cast<long>(seconds * 1000)); }

    void SetRequest(const Transfer& transfer) {
        const HttpRequest& request = transfer.request;
        Set(CURLOPT_URL, transfer.uri.c_str());
        if (request.method == EHttpMethodType::HEAD) {
            Set(CURLOPT_NOBODY, 1L);
        } else if (request.method != EHttpMethodType::GET) {
            Set(CURLOPT_CUSTOMREQUEST, engine::EnumName(request.method).c_str());
            // The size has to be set before the body, as libcurl copies that many bytes in the
            // next call. Without it, a body would end at its first zero byte.
            Set(CURLOPT_POSTFIELDSIZE, static_cast<long>(request.body.size()));
            Set(CURLOPT_COPYPOSTFIELDS, request.body.c_str());
        }
        // Takes each header by value, so the transfer that is kept for retries stays unchanged.
        for (auto [name, value] : request.headers) {
            // Prevents header injection through line breaks.
            std::erase_if(value, [](unsigned char byte) { return byte < ' '; });
            // In libcurl's notation "Name;" sends a header without a value, while "Name:" would
            // remove it.
            headers = curl_slist_append(headers, (name + (value.empty() ? ";" : ": " + value)).c_str());
        }
        headers = curl_slist_append(headers, "Expect:");  // sends a large body without waiting for "100 Continue"
        Set(CURLOPT_HTTPHEADER, headers);
    }

    static std::size_t OnBody(char* bytes, std::size_t, std::size_t count, void* self) {
        std::string& body = static_cast<CurlTransfer*>(self)->result.answer.body;
        // Returning fewer bytes than were offered makes libcurl end the transfer with an error. A
        // body of exactly the maximum size is still accepted.
        if (body.size() + count > maxAnswerBytes) return 0;
        body.append(bytes, count);
        return count;
    }

    static std::size_t OnHeader(char* bytes, std::size_t, std::size_t count, void* self) {
        // The sizeof includes the terminating zero, which stands for the space after the status:
        // 12 + 1 = 13. In "HTTP/1.1 404 Not Found" the text from position 13 is "Not Found".
        constexpr std::size_t wordsAt = sizeof "HTTP/1.1 200", maxWords = 100;
        std::string_view line(bytes, count);
        line = line.substr(0, line.find_first_of("\r\n"));
        if (line.starts_with("HTTP/") && line.size() > wordsAt) {
            static_cast<CurlTransfer*>(self)->result.statusMessage = line.substr(wordsAt, maxWords);
        }
        return count;
    }

    // Moves the result out, so it can be called only once for a transfer. The gateway's error type
    // is copied into it, as the header belongs to libcurl.
    TransferResult Answered() {
        long status = 0;
        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
        result.answer.status = static_cast<int>(status);
        curl_header* header = nullptr;
        if (curl_easy_header(easy, "x-amzn-ErrorType", 0, CURLH_HEADER, -1, &header) == CURLHE_OK) {
            result.gatewayError = header->value;
        }
        return std::move(result);
    }

    static TransferResult::ECause CauseOf(CURLcode code) {
        switch (code) {
            case CURLE_COULDNT_RESOLVE_HOST:
                return TransferResult::ECause::UnknownAddress;
            case CURLE_SEND_ERROR:
            case CURLE_RECV_ERROR:
            case CURLE_GOT_NOTHING:
            case CURLE_PARTIAL_FILE:
            case CURLE_SSL_CONNECT_ERROR:  // during the handshake; an untrusted certificate has a code of its own
                return TransferResult::ECause::BrokenConnection;
            // A refused connection ends here too, so the backend connection does not repeat it.
            default:
                return TransferResult::ECause::Other;
        }
    }

    CURLM* const multi;
    CURL* const easy = curl_easy_init();
    curl_slist* headers = nullptr;
    char errorText[CURL_ERROR_SIZE] = "";
    TransferResult result;
    Transport::Completion onFinished;
};

class HttpsTransport : public Transport {
public:
    explicit HttpsTransport(ClientConfig config) : config(std::move(config)) {
        // Libcurl is initialized once in the process; later transports check the remembered
        // result.
        static const CURLcode initialized = curl_global_init(CURL_GLOBAL_DEFAULT);
        multi.reset(curl_multi_init());
        if (initialized != CURLE_OK || !multi) throw engine::Error("libcurl cannot start");
    }

    // What the game sends as it closes, for instance the chosen hero, still has to reach the server.
    ~HttpsTransport() override {
        using namespace std::chrono;
        const auto latestEnd = steady_clock::now() + 1s;
        int count = 0;
        // Finished transfers are not read here, so no callback is posted while the transport is
        // being destroyed. The wait below lasts at most 100 ms, so that the time limit is checked
        // regularly.
        while (curl_multi_perform(multi.get(), &count) == CURLM_OK && count > 0 && steady_clock::now() < latestEnd) {
            curl_multi_poll(multi.get(), nullptr, 0, 100, nullptr);
        }
    }

    const ClientConfig& Config() const override { return config; }

    void Send(const Transfer& transfer, Completion onFinished) override {
        transfers.emplace_back(multi.get(), transfer, config.certificate, std::move(onFinished));
        // Starts the transfer now instead of in a later poll.
        Poll();
    }

    void AbortAll() override {
        // The results are only posted here. A callback that sends its request again therefore runs
        // after the list was cleared, and its new transfer is kept.
        for (const CurlTransfer& transfer : transfers) transfer.Deliver({.state = TransferResult::EState::Aborted});
        transfers.clear();
    }

    std::unique_ptr<sdk::ILink> OpenLink(const HttpRequest& request) override {
        return sdk::DialSocket({config.address, request.path, config.certificate, request.headers});
    }

private:
    void Poll() {
        int count = 0;
        curl_multi_perform(multi.get(), &count);
        while (const CURLMsg* const message = curl_multi_info_read(multi.get(), &count)) {
            const auto transfer = std::ranges::find(transfers, message->easy_handle, &CurlTransfer::Handle);
            transfer->Complete(message->data.result);
            // Must come last, because destroying the transfer removes its handle and makes the
            // message invalid.
            transfers.erase(transfer);
        }
        // At most one poll is waiting, however many transfers are sent. The list is checked first,
        // so the flag stays false when there is nothing left to poll.
        if (transfers.empty() || std::exchange(isPollPosted, true)) return;
        engine::The<engine::MainThread>().Post(engine::Callback<>(GetLife(), [this] {
            // Reset before the call, or Poll would take itself for already posted and the
            // transfers would stall.
            isPollPosted = false;
            Poll();
        }));
    }

    ClientConfig config;
    std::unique_ptr<CURLM, decltype(&curl_multi_cleanup)> multi{nullptr, curl_multi_cleanup};
    // Declared after the multi handle and so destroyed before it, which the destructor of
    // CurlTransfer needs.
    std::list<CurlTransfer> transfers;
    bool isPollPosted = false;
};

}

// Throws engine::Error if libcurl cannot start.
std::unique_ptr<Transport> MakeHttpsTransport(ClientConfig config) {
    return std::make_unique<HttpsTransport>(std::move(config));
}

}
