/*
 * Carries one request from its address and options to a body or an error. A file is read in one go
 * by ReadFile; for the web, Prepare sets up a library handle whose callbacks then feed Take, the
 * progress and the time of the last movement. Both paths end in Finish, which frees the handle and
 * sets _isDone. Until then Error and Body show empty values, so a caller doesn't see a half-filled
 * result.
 */
#include "engine/web/WebTransfer.h"

#include <algorithm>
#include <curl/curl.h>
#include <utility>

#include "engine/basics/Text.h"
#include "engine/files/Files.h"

namespace {
constexpr std::string_view kFileScheme = "file://";
constexpr long kBufferSize = 256 * 1024; // large bodies arrive in few pieces
constexpr size_t kLargestReserve = 64 << 20; // what an announced length may claim before the bytes are there

// The library's own texts hold ports and times: "port 4041 after 0 ms".
std::string Describe(CURLcode result)
{
    switch (result) {
    case CURLE_OK:
        return "";
    case CURLE_URL_MALFORMAT:
        return "The address is malformed";
    case CURLE_UNSUPPORTED_PROTOCOL:
        return "This kind of address is not allowed";
    case CURLE_COULDNT_RESOLVE_HOST:
        return "The host name was not found";
    case CURLE_COULDNT_CONNECT:
        return "Could not connect to the server";
    case CURLE_OPERATION_TIMEDOUT:
        return "The server did not answer in time";
    case CURLE_GOT_NOTHING:
        return "The server closed the connection without an answer";
    case CURLE_PARTIAL_FILE:
        return "The connection ended before the whole body had arrived";
    case CURLE_SEND_ERROR:
    case CURLE_RECV_ERROR:
        return "The connection was lost";
    case CURLE_TOO_MANY_REDIRECTS:
        return "Too many redirects";
    case CURLE_PEER_FAILED_VERIFICATION:
        return "The server's certificate is not trusted";
    case CURLE_SSL_CONNECT_ERROR:
        return "No secure connection could be made";
    case CURLE_FILESIZE_EXCEEDED:
    // The library reports a write error when Take refuses a piece. If the reason was an exception
    // from Receive, Finish puts that text in place of this one.
    case CURLE_WRITE_ERROR:
        return "The body is too large";
    case CURLE_ABORTED_BY_CALLBACK:
        return "The request was cancelled";
    default:
        return "The transfer failed";
    }
}
} // namespace

WebTransfer::WebTransfer(std::string address, WebOptions options)
    : _address(std::move(address))
    , _options(std::move(options))
{
}

WebTransfer::~WebTransfer() { FreeHandle(); }

// The handle goes first, since it refers to the headers and parts. The exchanges leave null
// behind, which makes a second call, as from the destructor after Finish, do nothing.
void WebTransfer::FreeHandle()
{
    curl_easy_cleanup(std::exchange(_curl, nullptr));
    curl_slist_free_all(std::exchange(_headers, nullptr));
    curl_mime_free(std::exchange(_parts, nullptr));
}

const std::string& WebTransfer::Error() const
{
    static const std::string none;
    return _isDone ? _error : none;
}

const Bytes& WebTransfer::Body() const
{
    static const Bytes none;
    return _isDone ? _body : none;
}

bool WebTransfer::IsFile() const
{
    return EqualIgnoringCase(std::string_view(_address).substr(0, kFileScheme.size()), kFileScheme);
}

// The path is taken literally; the library would refuse blanks and decode per cent signs.
void WebTransfer::ReadFile()
{
    if (!_options.AllowFiles)
        return Finish(CURLE_UNSUPPORTED_PROTOCOL);

    try {
        const std::string path = _address.substr(kFileScheme.size());
        // Asked before reading, so a file over the limit is never loaded into memory.
        if (_options.SizeLimit && Files::Size(path) > *_options.SizeLimit)
            return Finish(CURLE_FILESIZE_EXCEEDED);
        _body = Files::ReadAll(path);
    } catch (const std::exception&) {
        return Finish("The file could not be read"); // its path may hold digits
    }
    // The result can be ignored: the size was checked above, and an exception from Receive is kept
    // in _refusal, which Finish prefers to success. The exchange leaves Body() empty.
    if (_options.Receive)
        Take(std::exchange(_body, {}));
    Finish(CURLE_OK);
}

void WebTransfer::Prepare(const WebSettings& settings)
{
    _curl = curl_easy_init();
    if (!_curl)
        throw std::bad_alloc();
    const auto set = [this](CURLoption option, auto value) { curl_easy_setopt(_curl, option, value); };
    set(CURLOPT_URL, _address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_MAXREDIRS, 10L);
    set(CURLOPT_PROXY, ""); // else the environment decides
    // The same span limits connecting, by the library's own time-out, and later the silence that
    // IsSilent measures once connected.
    _longestSilence = settings.LongestSilence;
    set(CURLOPT_CONNECTTIMEOUT_MS, long(_longestSilence.count()));
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_QUICK_EXIT, 1L); // a cancelled look-up of a name must not hold up the other transfers
    if (!settings.ExtraCertificate.empty())
        set(CURLOPT_CAINFO, settings.ExtraCertificate.c_str()); // the system's folder of certificates counts as well

    set(CURLOPT_BUFFERSIZE, kBufferSize);
    set(CURLOPT_WRITEFUNCTION, &OnBody);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_NOPROGRESS, 0L);
    set(CURLOPT_XFERINFOFUNCTION, &OnProgress);
    set(CURLOPT_XFERINFODATA, this);
    set(CURLOPT_PREREQFUNCTION, &OnConnected);
    set(CURLOPT_PREREQDATA, this);

    // The list copies each string, so the temporary may go. The list itself must live as long as
    // the handle uses it.
    for (const auto& [name, value] : _options.Headers)
        _headers = curl_slist_append(_headers, (name + ": " + value).c_str());
    // Has to come before the headers are set, because it adds one to the list.
    if (_options.Form)
        PrepareForm();
    set(CURLOPT_HTTPHEADER, _headers);
}

void WebTransfer::PrepareForm()
{
    _headers = curl_slist_append(_headers, "Expect:"); // many servers never say "go on", which costs a second
    if (!_options.Form->HasBinary()) {
        // Kept in a member because the library doesn't copy these bytes but reads them while
        // sending.
        _fields = _options.Form->UrlEncoded();
        curl_easy_setopt(_curl, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(_fields.size()));
        curl_easy_setopt(_curl, CURLOPT_POSTFIELDS, _fields.c_str());
        return;
    }
    _parts = curl_mime_init(_curl);
    for (const WebForm::Field& field : _options.Form->Fields()) {
        curl_mimepart* part = curl_mime_addpart(_parts);
        curl_mime_name(part, field.Name.c_str());
        // Given with its size, so zero bytes in the data don't end it. The library makes its own
        // copy.
        curl_mime_data(part, reinterpret_cast<const char*>(field.Value.data()), field.Value.size());
        if (field.IsBinary) {
            curl_mime_filename(part, field.FileName.c_str());
            curl_mime_type(part, field.ContentType.c_str());
        }
    }
    curl_easy_setopt(_curl, CURLOPT_MIMEPOST, _parts);
}

// The unnamed size is always 1, so count is the number of bytes. Returning 0 for a piece that has
// some makes the library end the transfer with a write error.
size_t WebTransfer::OnBody(char* data, size_t, size_t count, void* user)
{
    return static_cast<WebTransfer*>(user)->Take({ reinterpret_cast<const uint8_t*>(data), count }) ? count : 0;
}

bool WebTransfer::Take(ByteView piece)
{
    const size_t limit = _options.SizeLimit.value_or(SIZE_MAX);
    // _received never exceeds the limit, so the subtraction can't wrap, as adding the sizes might.
    // With a limit of 100 and 90 received, a piece of 10 passes and one of 11 is refused.
    if (piece.size() > limit - _received)
        return false;
    _received += piece.size();
    if (_options.Receive) {
        try {
            _options.Receive(piece);
            return true;
        } catch (const std::exception& error) {
            _refusal = error.what();
            return false;
        }
    }
    // Room is made once, at the first piece. An unknown length is reported as -1 and reserves
    // nothing; an announced 200 MiB without a limit reserves 64 MiB, and the body grows from there
    // as bytes arrive.
    if (_body.empty()) {
        curl_off_t announced = 0;
        curl_easy_getinfo(_curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced);
        if (announced > 0)
            _body.reserve(std::min({ size_t(announced), limit, kLargestReserve }));
    }
    _body.insert(_body.end(), piece.begin(), piece.end());
    return true;
}

// Called when a connection is ready and the request is about to go out. The clock of silence
// starts here, so time spent waiting for a free connection doesn't count.
int WebTransfer::OnConnected(void* user, char*, char*, int, int)
{
    auto& transfer = *static_cast<WebTransfer*>(user);
    transfer._isConnected = true;
    transfer._lastMove = Now::clock::now();
    return CURL_PREREQFUNC_OK;
}

int WebTransfer::OnProgress(void* user, int64_t total, int64_t now, int64_t uploadTotal, int64_t uploaded)
{
    auto& transfer = *static_cast<WebTransfer*>(user);
    // Bytes in both directions count as movement, so a long upload isn't taken for silence. The
    // call itself proves nothing, as the library also makes it when no byte has moved.
    if (std::exchange(transfer._moved, now + uploaded) != now + uploaded)
        transfer._lastMove = Now::clock::now();
    // A GET has nothing to upload, 0 of 0, and so counts as sent once connected.
    if (transfer._isConnected && uploaded >= uploadTotal)
        transfer._isSent = true;
    // The total is 0 while the length is unknown, and the progress then stays where it was. With
    // 250 of 1000 bytes it is 0.25.
    if (total > 0)
        transfer._progress = std::min(1.0f, float(now) / float(total));
    // Anything but 0 makes the library abort the transfer.
    return transfer._isCancelled;
}

bool WebTransfer::IsSilent() const { return _isConnected && Now::clock::now() - _lastMove > _longestSilence; }

// The status has to be read before the handle is freed; a file has no handle and keeps 0. An
// exception from Receive comes before the library's result, and a status from 400 up turns a
// complete transfer into an error while its body stays.
void WebTransfer::Finish(int result)
{
    long status = 0;
    if (_curl)
        curl_easy_getinfo(_curl, CURLINFO_RESPONSE_CODE, &status);
    FreeHandle();
    if (!_refusal.empty())
        return Finish(_refusal);
    if (result == CURLE_OK && status >= 400)
        return Finish("HTTP " + std::to_string(status));
    Finish(Describe(CURLcode(result)));
}

void WebTransfer::Finish(std::string error)
{
    _error = std::move(error);
    if (_error.empty())
        _progress = 1;
    // Set last, because Error and Body show their contents as soon as it is true.
    _isDone = true;
}
