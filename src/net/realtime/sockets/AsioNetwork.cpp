/*
 * Opens TCP connections, with TLS over them on request, and waits by polling the socket once a
 * frame instead of blocking. Plain bytes go straight through ReceiveSome and SendSome; with TLS,
 * OpenSSL stands in between and reaches the same two through a BIO. Repeat drives the handshake,
 * the reads and the writes: it makes an attempt, looks at _failure, and lets UntilReady wait if
 * the socket would have blocked. Name lookups and the making of the TLS context do block, so they
 * run on workers.
 */
#include "net/realtime/sockets/AsioNetwork.h"

#include <openssl/err.h>
#include <openssl/x509v3.h>
#include <poll.h>

#include <utility>

#include "base/Workers.h"
#include "net/realtime/shared/Address.h"
#include "net/realtime/shared/Tasks.h"

// After the standard headers: these rely on some without including them.
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/context.hpp>

namespace Corvane::Sockets {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;
using Failure = boost::system::error_code;

// This parses and looks nothing up; a failure means that the host is a name.
bool IsAddress(const std::string& host) {
  Failure failure;
  asio::ip::make_address(host, failure);
  return !failure;
}

/// Blocks, so it runs on a worker.
std::vector<std::string> LookUp(const std::string& host) {
  asio::io_context own;
  Failure failure;
  std::vector<std::string> addresses;
  for (auto& found : tcp::resolver(own).resolve(host, "", failure)) {
    addresses.push_back(found.endpoint().address().to_string());
  }
  // After a failure the results are empty, so the loop above has added nothing.
  if (failure) throw IOException(failure.message());
  return addresses;
}

/// Reads files, so it runs on a worker.
asio::ssl::context MakeTlsContext(const TlsOptions& options, const std::string& trusted) {
  asio::ssl::context tls(asio::ssl::context::tls_client);
  // Whether the versions before 1.2 are really spoken is left to the system's policy.
  SSL_CTX_set_max_proto_version(tls.native_handle(), TLS1_2_VERSION);
  SSL_CTX_set_options(tls.native_handle(), SSL_OP_NO_RENEGOTIATION);  // so a write never waits for a read
  // OpenSSL then takes in as much as there is room for, not one record's header and body at a
  // time. Bytes may therefore wait inside it while the socket is empty, which Read has to heed.
  SSL_CTX_set_read_ahead(tls.native_handle(), 1);
  tls.set_verify_mode(asio::ssl::verify_peer);
  // A given certificate replaces the system's authorities: these are not loaded beside it.
  if (trusted.empty()) {
    tls.set_default_verify_paths();
  } else {
    tls.add_certificate_authority(asio::buffer(trusted));
  }
  for (auto& certificate : options.ClientCertificates) {
    // The chain goes first, as OpenSSL checks a key against the certificate it already has. Bad
    // PEM throws here and so fails the upgrade.
    tls.use_certificate_chain(asio::buffer(certificate.Chain));
    tls.use_private_key(asio::buffer(certificate.Key), asio::ssl::context::pem);
  }
  return tls;
}

class AsioNetwork : public Object, public INetwork {
 public:
  explicit AsioNetwork(const ::Http::BuildConfiguration& configuration) : Configuration(configuration) {}

  Task<std::vector<std::string>> Resolve(std::string host, CancellationToken token) override {
    if (IsAddress(host)) co_return std::vector{host};
    co_return co_await WithCancellation(RunOnWorker(std::bind_front(LookUp, host)), {}, std::move(token));
  }
  Ref<ISocket> CreateSocket() override;

  /// The certificate that stands in for the system's authorities at this server; empty for any other.
  std::string TrustedFor(const TlsOptions& server) const {
    if (Configuration.TrustedAddress.empty()) return {};
    auto trusted = Uri::Parse(Configuration.TrustedAddress);
    return trusted.Host == server.Host && trusted.Port == server.Port ? Configuration.TrustedCertificate : "";
  }

  const ::Http::BuildConfiguration Configuration;
  asio::io_context Context{1};  // never run: each operation is tried at once, and again when its socket is ready
};

// Connect comes first, then UpgradeToTls if wanted, then reads and writes. A read and a write may
// overlap though they share _failure, because Repeat awaits nothing between an attempt and its
// last look at the failure.
class AsioSocket : public Object, public ISocket {
 public:
  explicit AsioSocket(Ref<AsioNetwork> network) : _network(std::move(network)), _socket(_network->Context) {}

  Task<> Connect(std::string address, int port) override {
    ThrowIfDisposed();
    tcp::endpoint server(asio::ip::make_address(address), static_cast<unsigned short>(port));
    _socket.open(server.protocol());
    _socket.non_blocking(true);
    _socket.set_option(tcp::no_delay(true));
    // The socket's own connect would block all the same.
    int error = ::connect(_socket.native_handle(), server.data(), socklen_t(server.size())) ? errno : 0;
    if (socklen_t size = sizeof error; error == EINPROGRESS) {
      ExpectAnswer();
      co_await UntilReady(POLLOUT);
      // Being writable only means that the attempt has ended. SO_ERROR tells how, and replaces
      // EINPROGRESS with 0 or the real error.
      getsockopt(_socket.native_handle(), SOL_SOCKET, SO_ERROR, &error, &size);
    }
    if (error) throw IOException(std::system_category().message(error));
  }

  Task<> UpgradeToTls(TlsOptions options) override {
    _context = co_await RunOnWorker(std::bind_front(MakeTlsContext, options, _network->TrustedFor(options)));
    _tls.reset(SSL_new(_context->native_handle()));
    auto* carrier = _tls ? BIO_new(CarrierMethod()) : nullptr;
    if (!carrier) throw std::bad_alloc();
    BIO_set_data(carrier, this);
    // The SSL now owns the carrier, passed twice but counted once, and frees it with itself.
    SSL_set_bio(_tls.get(), carrier, carrier);
    auto* host = options.Host.c_str();
    // An address is compared with the addresses in the certificate, and isn't sent as the server
    // name, since that extension carries host names only.
    bool isNamed = IsAddress(options.Host)
                       ? X509_VERIFY_PARAM_set1_ip_asc(SSL_get0_param(_tls.get()), host)
                       : SSL_set_tlsext_host_name(_tls.get(), host) && SSL_set1_host(_tls.get(), host);
    if (!isNamed) throw IOException("The server's name can't be checked.");
    if (!co_await Repeat([&] { return SSL_connect(_tls.get()); }, POLLIN)) {
      throw IOException("The server has closed the connection during the TLS handshake.");
    }
  }

  Task<size_t> Read(std::span<char> buffer) override {
    ThrowIfDisposed();
    // What an earlier receive left over goes out first, without touching the socket. After 10000
    // received bytes, a buffer of 4096 gets 4096, 4096 and 1808.
    if (_unread.empty()) {
      if (HasSpentFrame()) co_await NextFrame();
      // A drained socket is waited for at once, which saves a vain attempt. Bytes still inside
      // OpenSSL forbid that wait: the socket might not become readable again for them.
      if (_isDrained && !(_tls && SSL_has_pending(_tls.get()))) co_await UntilReady(POLLIN);
      auto* space = _received.data();
      int size = int(_received.size());
      auto receive = [&] { return _tls ? SSL_read(_tls.get(), space, size) : ReceiveSome(space, size); };
      _unread = {space, co_await Repeat(receive, POLLIN)};
      _pacedFrames = 0;
    }
    size_t count = _unread.copy(buffer.data(), buffer.size());
    _unread.remove_prefix(count);
    co_return count;
  }

  Task<> Write(std::string bytes) override {
    for (std::string_view rest = bytes; !rest.empty();) {
      // The buffer's size serves just as a limit here: 40000 bytes go as 16384, 16384 and 7232.
      // After a wait OpenSSL wants the same bytes and size again, so neither changes until Repeat
      // is done.
      int size = int(std::min(rest.size(), _received.size()));
      auto send = [&] { return _tls ? SSL_write(_tls.get(), rest.data(), size) : SendSome(rest.data(), size); };
      size_t count = co_await Repeat(send, POLLOUT);
      // Going on after a 0 would loop for ever, as rest no longer shrinks.
      if (!count) throw IOException("The server has closed the connection.");
      rest.remove_prefix(count);
    }
  }

  void Dispose() override {
    _isDisposed = true;
    Failure ignored;
    _socket.close(ignored);
  }

 private:
  // Both give the bytes moved; without any, _failure says why.
  int ReceiveSome(char* space, int size) {
    int count = int(_socket.read_some(asio::buffer(space, size_t(size)), _failure));
    // Getting 500 bytes where 16384 were asked for means that the socket is empty for now.
    _isDrained = count < size;
    return count;
  }
  int SendSome(const char* bytes, int size) {
    ExpectAnswer();
    return int(_socket.write_some(asio::buffer(bytes, size_t(size)), _failure));
  }

  /// Carries the bytes of TLS through the two above.
  static const BIO_METHOD* CarrierMethod() {
    static const BIO_METHOD* const kMethod = [] {
      static constexpr auto carry = [](BIO* carrier, int retryFlag, auto move, auto* bytes, int size) {
        auto& socket = *static_cast<AsioSocket*>(BIO_get_data(carrier));
        int count = (socket.*move)(bytes, size);
        BIO_clear_retry_flags(carrier);
        // The flag tells OpenSSL that this is a wait and no failure. Other errors stay in _failure
        // for Repeat to report.
        if (socket._failure == asio::error::would_block) BIO_set_flags(carrier, BIO_FLAGS_SHOULD_RETRY | retryFlag);
        return socket._failure ? -1 : count;
      };
      auto* method = BIO_meth_new(BIO_get_new_index() | BIO_TYPE_SOURCE_SINK, "carrier");
      BIO_meth_set_read(method, [](BIO* carrier, char* space, int size) {
        return carry(carrier, BIO_FLAGS_READ, &AsioSocket::ReceiveSome, space, size);
      });
      BIO_meth_set_write(method, [](BIO* carrier, const char* bytes, int size) {
        return carry(carrier, BIO_FLAGS_WRITE, &AsioSocket::SendSome, bytes, size);
      });
      // OpenSSL flushes during the handshake and fails unless told 1. Nothing is buffered here, so
      // there is nothing else to do.
      BIO_meth_set_ctrl(method, [](BIO*, int command, long, void*) -> long { return command == BIO_CTRL_FLUSH; });
      return method;
    }();
    return kMethod;
  }

  /// Tries until the attempt gives more than 0, and gives that; 0 at the end of the stream. Without TLS, the events say
  /// what to wait for.
  template <class Attempt>
  Task<size_t> Repeat(Attempt attempt, short events) {
    while (true) {
      ThrowIfDisposed();
      _failure = {};
      int result = attempt();
      if (result > 0) co_return size_t(result);
      if (_failure != asio::error::would_block) break;
      // A TLS read can need to write and the other way round, so with TLS its own wish counts, not
      // the events.
      co_await UntilReady(!_tls ? events : SSL_want_write(_tls.get()) ? POLLOUT : POLLIN);
    }
    auto* reason = ERR_reason_error_string(ERR_peek_last_error());
    // The error queue belongs to the thread, so what stayed in it would be blamed on the next
    // failure, even of another socket.
    ERR_clear_error();
    // A fatal alert marks the connection as shut down too, but leaves a reason, and so isn't taken
    // for an orderly end.
    if (_failure == asio::error::eof || (_tls && SSL_get_shutdown(_tls.get()) && !reason)) co_return 0;
    throw IOException(_failure ? _failure.message() : reason ? reason : "The TLS connection has failed.");
  }

  Task<> UntilReady(short events) {
    constexpr int kFrameMs = 16;
    pollfd wanted{_socket.native_handle(), events, 0};
    do {
      co_await NextFrame();
      // This must come before the poll: once the socket is closed, its descriptor number may
      // already belong to something else.
      ThrowIfDisposed();
      // The count falls before the poll, so 30 paced frames give at most 29 polls of 16 ms, 464 ms
      // in all, and then polls that return at once. An interrupted poll gives -1 and is repeated.
      _pacedFrames = std::max(_pacedFrames - 1, 0);
    } while (poll(&wanted, 1, _pacedFrames ? kFrameMs : 0) <= 0);
  }

  /// Where frames outrun the clock, the next few take their real time: the peer is about to answer.
  void ExpectAnswer() {
    constexpr int kFrames = 30;
    if (_network->Configuration.PacesFrames) _pacedFrames = kFrames;
  }

  /// A flood must not hold up the frame.
  bool HasSpentFrame() {
    constexpr std::chrono::milliseconds kBudget(4);
    auto now = std::chrono::steady_clock::now();
    long frame = FrameLoop::Main().Frame();
    // The first call in a frame starts the 4 ms, so it answers false; later calls in that frame
    // answer true once they have passed.
    if (std::exchange(_frame, frame) != frame) _spentAt = now + kBudget;
    return now > _spentAt;
  }

  void ThrowIfDisposed() const {
    if (_isDisposed) throw IOException("The socket is closed.");
  }

  // Declared before the socket, so that the network's Context exists first and is released last.
  Ref<AsioNetwork> _network;
  tcp::socket _socket;
  Failure _failure;
  std::optional<asio::ssl::context> _context;
  std::unique_ptr<SSL, decltype(&SSL_free)> _tls{nullptr, SSL_free};
  std::array<char, 16 << 10> _received;
  // Points into _received, which may be filled again only when this is empty.
  std::string_view _unread;
  bool _isDrained = false;  // the last read took all that there was: another at once would be in vain
  bool _isDisposed = false;
  int _pacedFrames = 0;
  long _frame = -1;
  std::chrono::steady_clock::time_point _spentAt;
};

Ref<ISocket> AsioNetwork::CreateSocket() { return std::make_shared<AsioSocket>(Self(this)); }

}  // namespace

Ref<INetwork> MakeAsioNetwork(const ::Http::BuildConfiguration& configuration) {
  return std::make_shared<AsioNetwork>(configuration);
}

}  // namespace Corvane::Sockets
