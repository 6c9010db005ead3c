#include "localservices/sockets/Server.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <deque>
#include <fstream>
#include <thread>
#include <utility>

// After the standard headers: these rely on some without including them.
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl/ssl_stream.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

namespace LocalServices {
namespace {

namespace asio = boost::asio;
namespace http = boost::beast::http;
namespace websocket = boost::beast::websocket;
using asio::ip::tcp;
using TlsStream = boost::beast::ssl_stream<tcp::socket>;
using Failure = boost::system::error_code;

Time Now() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

/// Gives the context a new key and a certificate for 127.0.0.1 that it signs itself; returns the certificate. It also
/// holds when the device's clock was wrong by years and is put right meanwhile.
std::string UseNewCertificate(asio::ssl::context& tls) {
  constexpr long kTwentyYears = 20 * 365 * kDay / kSecond;
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
  std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> address(
      X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1"), X509_EXTENSION_free);
  std::unique_ptr<BIO, decltype(&BIO_free)> pem(BIO_new(BIO_s_mem()), BIO_free);
  auto* made = certificate.get();
  auto* name = reinterpret_cast<const unsigned char*>("Local services");
  bool isMade = key && made && address && pem && X509_set_version(made, X509_VERSION_3) &&
                ASN1_INTEGER_set(X509_get_serialNumber(made), 1) &&
                X509_gmtime_adj(X509_getm_notBefore(made), -kTwentyYears) &&
                X509_gmtime_adj(X509_getm_notAfter(made), kTwentyYears) &&
                X509_NAME_add_entry_by_txt(X509_get_subject_name(made), "CN", MBSTRING_ASC, name, -1, -1, 0) &&
                X509_set_issuer_name(made, X509_get_subject_name(made)) && X509_set_pubkey(made, key.get()) &&
                X509_add_ext(made, address.get(), -1) && X509_sign(made, key.get(), EVP_sha256()) &&
                SSL_CTX_use_certificate(tls.native_handle(), made) &&
                SSL_CTX_use_PrivateKey(tls.native_handle(), key.get()) && PEM_write_bio_X509(pem.get(), made);
  if (!isMade) throw std::runtime_error("The local services can't make their certificate.");
  char* text = nullptr;
  long length = BIO_get_mem_data(pem.get(), &text);
  return {text, size_t(length)};
}

/// A connection that has become a WebSocket, with the library's own habits.
class WebSocketLine : public std::enable_shared_from_this<WebSocketLine> {
 public:
  LineEnd End() {
    return {.Send =
                [weak = weak_from_this()](std::string message) {
                  if (auto self = weak.lock()) self->Send(std::move(message));
                },
            .Close =
                [weak = weak_from_this()](LineEnd::How how) {
                  if (auto self = weak.lock()) self->Close(how);
                }};
  }

  void Accept(TlsStream stream, const http::request<http::string_body>& upgrade, Opening opening) {
    _line = std::move(opening.Line);
    _socket.emplace(std::move(stream));
    websocket::permessage_deflate deflate;
    deflate.server_enable = true;
    _socket->set_option(deflate);
    _socket->set_option(
        websocket::stream_base::decorator([name = opening.SubProtocol](websocket::response_type& answer) {
          if (!name.empty()) answer.set(http::field::sec_websocket_protocol, name);
        }));
    _socket->binary(true);
    _socket->async_accept(upgrade, [self = shared_from_this()](Failure failure) {
      if (failure) return;
      self->Read();
      self->WriteNext();
    });
  }

 private:
  void Read() {
    _socket->async_read(_received, [self = shared_from_this()](Failure failure, size_t count) {
      if (failure) return self->_line.reset();
      self->_line->Receive({static_cast<const char*>(self->_received.data().data()), count}, Now());
      self->_received.clear();
      self->Read();
    });
  }

  void Send(std::string message) {
    _unsent.push_back(std::move(message));
    if (!_isBusy) WriteNext();
  }

  void Close(LineEnd::How how) {
    Failure ignored;
    if (how == LineEnd::How::Cut && _socket) return void(_socket->next_layer().next_layer().close(ignored));
    _closeCode = how == LineEnd::How::Clean ? websocket::close_code::normal : websocket::close_code::internal_error;
    if (!_isBusy) WriteNext();
  }

  void WriteNext() {
    _isBusy = !_unsent.empty() || _closeCode;
    if (!_unsent.empty()) {
      _socket->async_write(asio::buffer(_unsent.front()), [self = shared_from_this()](Failure failure, size_t) {
        self->_unsent.pop_front();
        if (!failure) self->WriteNext();
      });
    } else if (_closeCode) {
      _socket->async_close(*_closeCode, [self = shared_from_this()](Failure) {});
    }
  }

  std::optional<websocket::stream<TlsStream>> _socket;
  std::shared_ptr<PushLine> _line;
  boost::beast::flat_buffer _received;
  std::deque<std::string> _unsent;
  std::optional<websocket::close_code> _closeCode;
  bool _isBusy = true;  // with the handshake, a message or the close
};

/// Reads a request, writes its answer, and so on until either side lets go.
class Connection : public std::enable_shared_from_this<Connection> {
 public:
  Connection(tcp::socket socket, asio::ssl::context& tls, const Server::Handlers& handlers)
      : _stream(std::move(socket), tls), _handlers(handlers) {}

  void Start() {
    _stream.async_handshake(asio::ssl::stream_base::server, [self = shared_from_this()](Failure failure) {
      if (!failure) self->Read();
    });
  }

 private:
  void Read() {
    constexpr std::uint64_t kLargestBody = 16 << 20;
    _parser.emplace().body_limit(kLargestBody);
    http::async_read(_stream, _buffer, *_parser, [self = shared_from_this()](Failure failure, size_t) {
      if (!failure) self->Handle(self->_parser->release());
    });
  }

  void Handle(http::request<http::string_body> message) {
    Request request{std::string(message.method_string()), std::string(message.target()), {}, std::move(message.body())};
    for (auto& field : message) {
      std::string name(field.name_string());
      for (char& c : name) c = char(std::tolower(static_cast<unsigned char>(c)));
      request.Headers[name] = std::string(field.value());
    }
    if (_handlers.Open && websocket::is_upgrade(message)) return Upgrade(request, message);
    // The loop holds the connection until the answer comes, so that a reply that is never given outlives neither.
    _waiting.expires_at(asio::steady_timer::time_point::max());
    _waiting.async_wait([self = shared_from_this()](Failure) {});
    _handlers.Handle(request, Now(), [weak = weak_from_this()](std::optional<Response> response) {
      auto self = weak.lock();
      if (!self) return;
      self->_waiting.cancel();
      if (response) self->Write(std::move(*response));
    });
  }

  void Upgrade(const Request& request, const http::request<http::string_body>& message) {
    auto line = std::make_shared<WebSocketLine>();
    auto opening = _handlers.Open(request, Now(), line->End());
    if (opening.Line) return line->Accept(std::move(_stream), message, std::move(opening));
    if (opening.Refusal) Write({opening.Refusal});
  }

  void Write(Response response) {
    _answer = {};
    _answer.result(unsigned(response.Status));
    for (auto& [name, value] : response.Headers) _answer.set(name, value);
    _answer.body() = std::move(response.Body);
    _answer.content_length(_answer.body().size());
    http::async_write(_stream, _answer, [self = shared_from_this()](Failure failure, size_t) {
      if (!failure) self->Read();
    });
  }

  TlsStream _stream;
  asio::steady_timer _waiting{_stream.get_executor()};
  const Server::Handlers& _handlers;
  boost::beast::flat_buffer _buffer;
  std::optional<http::request_parser<http::string_body>> _parser;
  http::response<http::string_body> _answer;
};

}  // namespace

struct Server::Parts {
  Handlers Of;
  asio::ssl::context Tls{asio::ssl::context::tls_server};
  asio::io_context Loop{1};
  tcp::acceptor Acceptor{Loop};
  asio::steady_timer Pause{Loop}, Ticker{Loop};
  std::thread Thread;

  bool TryListen(unsigned short port) {
    Failure failure;
    Acceptor.close(failure);
    Acceptor.open(tcp::v4());
    Acceptor.set_option(tcp::acceptor::reuse_address(true));
    Acceptor.bind({asio::ip::address_v4::loopback(), port}, failure);
    if (!failure) Acceptor.listen(tcp::acceptor::max_listen_connections, failure);
    return !failure;
  }

  void Accept() {
    Acceptor.async_accept([this](Failure failure, tcp::socket socket) {
      if (failure) {  // as long as there is no free file descriptor, each try fails at once
        Pause.expires_after(std::chrono::milliseconds(100));
        return Pause.async_wait([this](Failure) { Accept(); });
      }
      socket.set_option(tcp::no_delay(true), failure);
      std::make_shared<Connection>(std::move(socket), Tls, Of)->Start();
      Accept();
    });
  }

  void Tick() {
    Ticker.expires_after(std::chrono::milliseconds(100));
    Ticker.async_wait([this](Failure) {
      Of.Tick(Now());
      Tick();
    });
  }
};

Server::Server(Handlers handlers, const std::filesystem::path& portFile) : _parts(new Parts{std::move(handlers)}) {
  SSL_CTX_set_min_proto_version(_parts->Tls.native_handle(), TLS1_2_VERSION);
  _certificate = UseNewCertificate(_parts->Tls);

  unsigned short formerPort = 0;
  std::ifstream(portFile) >> formerPort;
  if (!_parts->TryListen(formerPort) && !_parts->TryListen(0)) {
    throw std::runtime_error("The local services can't listen on this machine.");
  }
  auto port = _parts->Acceptor.local_endpoint().port();
  if (port != formerPort) std::ofstream(portFile) << port;
  _address = "https://127.0.0.1:" + std::to_string(port) + "/";

  _parts->Accept();
  if (_parts->Of.Tick) _parts->Tick();
  _parts->Thread = std::thread([&loop = _parts->Loop] { loop.run(); });
}

Server::~Server() {
  _parts->Loop.stop();
  _parts->Thread.join();
}

}  // namespace LocalServices
