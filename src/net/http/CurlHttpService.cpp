#include "net/http/CurlHttpService.h"

#include <condition_variable>
#include <thread>

#include "base/FrameLoop.h"
#include "base/Workers.h"
#include "net/http/Curl.h"
#include "net/http/Uri.h"

namespace Http {
namespace {

/// One request on its way. The network's thread owns the answer until it calls Finish.
class Transfer {
 public:
  Transfer(HttpRequest request, const BuildConfiguration& configuration)
      : _request(std::move(request)), _largestContent(configuration.LargestContent) {
    if (!_handle) throw NoResponseException("Failed to send http request.");
    SetConnection(configuration);
    SetMessage();
    Set(CURLOPT_WRITEFUNCTION, &Transfer::OnContent);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_HEADERFUNCTION, &Transfer::OnHeader);
    Set(CURLOPT_HEADERDATA, this);
    Set(CURLOPT_PREREQFUNCTION, &Transfer::OnSending);
    Set(CURLOPT_PREREQDATA, this);
  }

  CURL* Handle() const { return _handle.get(); }
  std::atomic<bool> IsAbandoned = false;
  std::atomic<bool> HasBegun = false;  ///< the answer's headers have come; its content may take long

  void Finish(CURLcode result) {
    std::lock_guard hold(_lock);
    _result = result;
    _finished.notify_one();
  }
  bool IsFinished(std::chrono::milliseconds patience) {
    std::unique_lock hold(_lock);
    return _result || (patience.count() && _finished.wait_for(hold, patience, [&] { return _result.has_value(); }));
  }
  HttpResponse TakeResponse() {
    long status = Status();
    if (*_result != CURLE_OK) {
      auto cause = std::make_exception_ptr(Error(_curl.EasyErrorText(*_result)));
      if (status) throw NoContentError("Failed to get response content.", cause);
      throw NoResponseException("Failed to send http request.", cause);
    }
    if (_response.Headers.empty()) {
      throw NoResponseException("Incomplete and invalid response (Possibly due to connection interruption).");
    }
    _response.StatusCode = std::int32_t(status);
    *_request.Attempts += _repetitions;
    return std::move(_response);
  }

 private:
  template <class T>
  void Set(CURLoption option, T value) {
    _curl.EasySetOption(Handle(), option, value);
  }

  void SetConnection(const BuildConfiguration& configuration) {
    constexpr long kMostRedirects = 20;
    auto& url = _request.Url;
    Set(CURLOPT_URL, url.c_str());
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, url.starts_with("http://") ? "http,https" : "https");
    Set(CURLOPT_FOLLOWLOCATION, long(configuration.FollowRedirects));
    Set(CURLOPT_MAXREDIRS, kMostRedirects);
    // Content that stops coming ends the transfer.
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, std::max(1L, long(_request.Timeout)));
    if (configuration.AcceptsGZip || configuration.AcceptsDeflate) {
      Set(CURLOPT_ACCEPT_ENCODING, !configuration.AcceptsDeflate ? "gzip"
                                   : !configuration.AcceptsGZip  ? "deflate"
                                                                 : "gzip, deflate");
    }
    // The empty text switches off the proxy of the environment.
    if (!configuration.Proxy.empty() || UriUtil::IsLoopback(url)) Set(CURLOPT_PROXY, configuration.Proxy.c_str());
    if (!configuration.TrustedAddress.empty() && url.starts_with(configuration.TrustedAddress)) {
      auto& pem = configuration.TrustedCertificate;
      curl_blob certificate{const_cast<char*>(pem.data()), pem.size(), CURL_BLOB_COPY};
      Set(CURLOPT_CAINFO_BLOB, &certificate);
      Set(CURLOPT_CAINFO, nullptr);
      Set(CURLOPT_CAPATH, nullptr);
    }
  }

  void SetMessage() {
    auto& content = _request.Content;
    bool isPlain = _request.Method == HttpMethod::Post || (_request.Method == HttpMethod::Get && !content);
    if (!isPlain) Set(CURLOPT_CUSTOMREQUEST, NameOf(_request.Method));
    if (content || _request.Method == HttpMethod::Post || _request.Method == HttpMethod::Put) {
      Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(content ? content->Content.size() : 0));
      Set(CURLOPT_POSTFIELDS, content ? content->Content.data() : "");
    }
    // A name without a value takes out a header that the library would add.
    AddLine(content ? "Content-Type: " + content->ContentType() : "Content-Type:");
    AddLine("Expect:");
    for (auto& [name, values] : _request.Headers) {
      for (auto& value : values) AddLine(value.empty() ? name + ";" : name + ": " + value);
    }
    Set(CURLOPT_HTTPHEADER, _lines.get());
  }

  void AddLine(const std::string& line) {
    if (line.find_first_of("\r\n") != line.npos) throw ArgumentError("A header holds a line break.", "request");
    _lines.reset(_curl.ListAppend(_lines.release(), line.c_str()));
  }

  /// The library sends a request again by itself when the connection that it was using again breaks before the answer,
  /// though the server may have handled it.
  static int OnSending(void* self, char*, char*, int, int) {
    auto& transfer = *static_cast<Transfer*>(self);
    transfer._repetitions += transfer._isSent;
    transfer._isSent = true;
    return CURL_PREREQFUNC_OK;
  }

  static size_t OnContent(char* bytes, size_t, size_t count, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    if (transfer._response.Content.size() + count > transfer._largestContent) return 0;  // ends the transfer
    transfer._response.Content.append(bytes, count);
    return count;
  }

  static size_t OnHeader(char* bytes, size_t, size_t count, void* self) {
    constexpr size_t kMostHeaderBytes = 256 << 10;
    auto& transfer = *static_cast<Transfer*>(self);
    if ((transfer._headerBytes += count) > kMostHeaderBytes) return 0;
    std::string_view line(bytes, count);
    if (line.starts_with("HTTP/")) {
      transfer._response.Headers.clear();  // those of a redirection
      transfer._isSent = false;            // what a redirection leads to is another request
    } else if (line == "\r\n") {
      transfer.HasBegun = transfer.Status() / 100 != 3;  // a redirection leads to another wait
    } else if (auto colon = line.find(':'); colon != line.npos) {
      auto value = line.substr(colon + 1);
      value.remove_prefix(std::min(value.size(), value.find_first_not_of(" \t")));
      value = value.substr(0, value.find_last_not_of(" \t\r\n") + 1);
      transfer._response.Headers[std::string(line.substr(0, colon))].emplace_back(value);
    }
    return count;
  }

  long Status() const {
    long status = 0;
    _curl.EasyGetInfo(Handle(), CURLINFO_RESPONSE_CODE, &status);
    return status;
  }

  const Curl& _curl = Curl::Library();
  HttpRequest _request;
  size_t _largestContent, _headerBytes = 0;
  bool _isSent = false;  // and not answered yet
  int _repetitions = 0;
  HttpResponse _response;
  std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> _lines{nullptr, _curl.ListFree};
  std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> _handle{_curl.EasyInit(), _curl.EasyCleanup};
  std::mutex _lock;
  std::condition_variable _finished;
  std::optional<CURLcode> _result;
};

/// The thread that moves all transfers.
class Network {
 public:
  Network() {
    _thread = std::thread([this] { Run(); });
  }
  ~Network() {
    _isStopping = true;
    Wake();
    _thread.join();
    _curl.MultiCleanup(_multi);
  }

  void Add(Ref<Transfer> transfer) {
    {
      std::lock_guard hold(_lock);
      _added.push_back(std::move(transfer));
    }
    Wake();
  }
  void Wake() { _curl.MultiWakeUp(_multi); }

 private:
  void Run() {
    constexpr int kLongestSleepMs = 60'000;
    while (!_isStopping) {
      TakeAdded();
      int count = 0;
      _curl.MultiPerform(_multi, &count);
      while (auto* message = _curl.MultiReadInfo(_multi, &count)) End(message->easy_handle, message->data.result);
      for (auto next = _running.begin(); next != _running.end();) {
        if (auto& [handle, transfer] = *next++; transfer->IsAbandoned) End(handle, CURLE_ABORTED_BY_CALLBACK);
      }
      _curl.MultiPoll(_multi, nullptr, 0, kLongestSleepMs, nullptr);
    }
    while (!_running.empty()) End(_running.begin()->first, CURLE_ABORTED_BY_CALLBACK);
  }
  void TakeAdded() {
    std::lock_guard hold(_lock);
    for (auto& transfer : std::exchange(_added, {})) {
      _curl.MultiAddHandle(_multi, transfer->Handle());
      _running.emplace(transfer->Handle(), transfer);
    }
  }
  void End(CURL* handle, CURLcode result) {
    _curl.MultiRemoveHandle(_multi, handle);
    _running.extract(handle).mapped()->Finish(result);
  }

  const Curl& _curl = Curl::Library();
  CURLM* _multi = _curl.MultiInit();
  std::mutex _lock;
  std::vector<Ref<Transfer>> _added;
  std::map<CURL*, Ref<Transfer>> _running;
  std::atomic<bool> _isStopping = false;
  std::thread _thread;
};

class CurlHttpService : public HttpService {
 public:
  explicit CurlHttpService(BuildConfiguration configuration) : HttpService(std::move(configuration)) {}

 private:
  Task<HttpResponse> SendRequestInternalAsync(HttpRequest request, CancellationToken token) override {
    constexpr std::chrono::milliseconds kFrame(16), kNoWait(0);
    if (!_network) {
      co_await LoadLibrary();
      if (!_network) _network.emplace();
    }
    Deadline limit(request.Timeout, Clock::Real);
    auto transfer = std::make_shared<Transfer>(std::move(request), _configuration);
    _network->Add(transfer);
    try {
      co_await NextFrame(token);
      while (!transfer->IsFinished(_configuration.PacesFrames ? kFrame : kNoWait)) {
        if (limit.IsOver() && !transfer->HasBegun) throw TimedOut();
        co_await NextFrame(token);
      }
    } catch (...) {
      transfer->IsAbandoned = true;
      _network->Wake();
      throw;
    }
    co_return transfer->TakeResponse();
  }

  static Task<> LoadLibrary() {
    try {
      co_await RunOnWorker([] { Curl::Library(); });
    } catch (const Error&) {
      throw NoResponseException("Failed to send http request.", std::current_exception());
    }
  }

  std::optional<Network> _network;
};

}  // namespace

Ref<IHttpService> MakeCurlHttpService(BuildConfiguration configuration) {
  return std::make_shared<CurlHttpService>(std::move(configuration));
}

}  // namespace Http
