#include "net/realtime/sockets/AsioNetwork.h"

#include <set>
#include <utility>

#include "base/CompletionSource.h"
#include "base/Workers.h"
#include "net/realtime/shared/Address.h"
#include "net/realtime/shared/Tasks.h"

// After the standard headers: these rely on some without including them.
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/write.hpp>

namespace Corvane::Sockets {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;
using Failure = boost::system::error_code;

class AsioNetwork : public Object, public INetwork {
 public:
  explicit AsioNetwork(const ::Http::BuildConfiguration& configuration) : _configuration(configuration) {}

  Task<std::vector<std::string>> Resolve(std::string host, CancellationToken token) override;
  Ref<ISocket> CreateSocket() override;

  /// The certificate that stands in for the system's authorities at this server; empty for any other.
  std::string TrustedFor(const TlsOptions& server) const {
    if (_configuration.TrustedAddress.empty()) return {};
    auto trusted = Uri::Parse(_configuration.TrustedAddress);
    return trusted.Host == server.Host && trusted.Port == server.Port ? _configuration.TrustedCertificate : "";
  }

  void OnStarted() {
    ++_pending;
    if (!_isPumping) Pump().Forget();
  }
  void OnEnded() { --_pending; }
  /// Where frames outrun the clock, the next few take their real time: the peer is about to answer.
  void ExpectAnswer(bool isExpected) {
    constexpr int kFrames = 30;
    _pacedFrames = isExpected && _configuration.PacesFrames ? kFrames : 0;
  }

  asio::io_context Loop{1};
  std::set<IDisposable*> OpenSockets;

 private:
  Task<> Pump() {
    _isPumping = true;
    try {
      while (_pending) {
        co_await NextFrame();
        RunHandlers();
      }
    } catch (const OperationCanceled&) {  // the program ends: so does every wait
      while (_pending) {
        for (auto* socket : OpenSockets) socket->Dispose();
        Loop.restart();
        Loop.run_one();
      }
    }
    _isPumping = false;
  }

  void RunHandlers() {
    constexpr std::chrono::milliseconds kFrame(16), kBudget(4);  // a flood must not hold up the frame
    Loop.restart();
    auto end = std::chrono::steady_clock::now() + kBudget;
    while (Loop.poll_one() && std::chrono::steady_clock::now() < end) continue;
    if (_pacedFrames > 0) {
      --_pacedFrames;
      Loop.run_one_for(kFrame);
    }
  }

  ::Http::BuildConfiguration _configuration;
  int _pending = 0, _pacedFrames = 0;
  bool _isPumping = false;
};

/// co_await Operation{network, start}: starts an operation with the handler that it is given, and waits for that.
template <class Start>
struct Operation {
  AsioNetwork& Network;
  Start Begin;
  Failure Result = {};
  size_t Count = 0;

  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<> waiting) {
    auto& network = Network;
    Begin([this, waiting](Failure failure, size_t count = 0) {
      Result = failure;
      Count = count;
      Network.OnEnded();
      waiting.resume();
    });
    network.OnStarted();  // last: at the end of the program the handler runs inside this call
  }
  /// The bytes that were moved; 0 at the end of the stream.
  size_t await_resume() const {
    if (Result && Result != asio::error::eof && Result != asio::ssl::error::stream_truncated) {
      throw IOException(Result.message());
    }
    return Count;
  }
};

/// Reads files, so it runs on a worker.
asio::ssl::context MakeTlsContext(const TlsOptions& options, const std::string& trusted) {
  asio::ssl::context tls(asio::ssl::context::tls_client);
  // Whether the versions before 1.2 are really spoken is left to the system's policy.
  SSL_CTX_set_max_proto_version(tls.native_handle(), TLS1_2_VERSION);
  tls.set_verify_mode(asio::ssl::verify_peer);
  if (trusted.empty()) {
    tls.set_default_verify_paths();
  } else {
    tls.add_certificate_authority(asio::buffer(trusted));
  }
  for (auto& certificate : options.ClientCertificates) {
    tls.use_certificate_chain(asio::buffer(certificate.Chain));
    tls.use_private_key(asio::buffer(certificate.Key), asio::ssl::context::pem);
  }
  return tls;
}

bool IsAddress(const std::string& host) {
  Failure failure;
  asio::ip::make_address(host, failure);
  return !failure;
}

class AsioSocket : public Object, public ISocket {
 public:
  explicit AsioSocket(Ref<AsioNetwork> network) : _network(std::move(network)), _socket(_network->Loop) {
    _network->OpenSockets.insert(this);
  }
  ~AsioSocket() override { _network->OpenSockets.erase(this); }

  Task<> Connect(std::string address, int port) override {
    ThrowIfDisposed();
    tcp::endpoint server(asio::ip::make_address(address), static_cast<unsigned short>(port));
    _network->ExpectAnswer(true);
    co_await Operation{*_network, [&](auto done) { _socket.async_connect(server, done); }};
    ThrowIfDisposed();
    _socket.set_option(tcp::no_delay(true));
  }

  Task<> UpgradeToTls(TlsOptions options) override {
    auto context = co_await RunOnWorker(std::bind_front(MakeTlsContext, options, _network->TrustedFor(options)));
    ThrowIfDisposed();
    auto* session = _tls.emplace(_socket, context).native_handle();
    auto* host = options.Host.c_str();
    bool isNamed = IsAddress(options.Host) ? X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(session), host)
                                           : SSL_set_tlsext_host_name(session, host) && SSL_set1_host(session, host);
    if (!isNamed) throw IOException("The server's name can't be checked.");
    _network->ExpectAnswer(true);
    Operation handshake{*_network, [&](auto done) { _tls->async_handshake(asio::ssl::stream_base::client, done); }};
    co_await handshake;
    if (handshake.Result) throw IOException("The server has closed the connection during the TLS handshake.");
    _context.emplace(std::move(context));
  }

  Task<size_t> Read(std::span<char> buffer) override {
    ThrowIfDisposed();
    if (_unread.empty()) {
      auto space = asio::buffer(_received);
      size_t count = co_await Operation{
          *_network,
          [&](auto done) { _tls ? _tls->async_read_some(space, done) : _socket.async_read_some(space, done); }};
      _network->ExpectAnswer(false);
      ThrowIfDisposed();
      _unread = {_received.data(), count};
    }
    size_t count = _unread.copy(buffer.data(), buffer.size());
    _unread.remove_prefix(count);
    co_return count;
  }

  Task<> Write(std::string bytes) override {
    ThrowIfDisposed();
    auto data = asio::buffer(bytes);
    _network->ExpectAnswer(true);
    size_t count = co_await Operation{
        *_network,
        [&](auto done) { _tls ? asio::async_write(*_tls, data, done) : asio::async_write(_socket, data, done); }};
    if (count < bytes.size()) throw IOException("The server has closed the connection.");
  }

  void Dispose() override {
    _isDisposed = true;
    Failure ignored;
    _socket.close(ignored);
  }

 private:
  void ThrowIfDisposed() const {
    if (_isDisposed) throw IOException("The socket is closed.");
  }

  Ref<AsioNetwork> _network;
  tcp::socket _socket;
  std::optional<asio::ssl::context> _context;
  std::optional<asio::ssl::stream<tcp::socket&>> _tls;
  std::array<char, 16 << 10> _received;
  std::string_view _unread;
  bool _isDisposed = false;
};

Ref<ISocket> AsioNetwork::CreateSocket() { return std::make_shared<AsioSocket>(Self(this)); }

std::vector<std::string> LookUp(const std::string& host) {
  asio::io_context own;
  Failure failure;
  std::vector<std::string> addresses;
  for (auto& found : tcp::resolver(own).resolve(host, "", failure)) {
    addresses.push_back(found.endpoint().address().to_string());
  }
  if (failure) throw IOException(failure.message());
  return addresses;
}

Task<std::vector<std::string>> AsioNetwork::Resolve(std::string host, CancellationToken token) {
  if (IsAddress(host)) co_return std::vector{host};
  co_return co_await WithCancellation(RunOnWorker(std::bind_front(LookUp, host)), {}, std::move(token));
}

}  // namespace

Ref<INetwork> MakeAsioNetwork(const ::Http::BuildConfiguration& configuration) {
  return std::make_shared<AsioNetwork>(configuration);
}

}  // namespace Corvane::Sockets
