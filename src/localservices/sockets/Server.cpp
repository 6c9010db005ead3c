#include "localservices/sockets/Server.h"

#include <openssl/pem.h>
#include <openssl/x509v3.h>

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

namespace LocalServices {
namespace {

namespace asio = boost::asio;
namespace http = boost::beast::http;
using asio::ip::tcp;
using Failure = boost::system::error_code;

Time Now() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

/// Gives the context a new key and a certificate for 127.0.0.1 that it signs itself; returns the certificate.
std::string UseNewCertificate(asio::ssl::context& tls) {
  constexpr long kDaySeconds = kDay / kSecond;
  std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
  std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
  std::unique_ptr<X509_EXTENSION, decltype(&X509_EXTENSION_free)> address(
      X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1"), X509_EXTENSION_free);
  std::unique_ptr<BIO, decltype(&BIO_free)> pem(BIO_new(BIO_s_mem()), BIO_free);
  auto* made = certificate.get();
  auto* name = reinterpret_cast<const unsigned char*>("Local services");
  bool isMade = key && made && address && pem && X509_set_version(made, X509_VERSION_3) &&
                ASN1_INTEGER_set(X509_get_serialNumber(made), 1) &&
                X509_gmtime_adj(X509_getm_notBefore(made), -kDaySeconds) &&
                X509_gmtime_adj(X509_getm_notAfter(made), 365 * kDaySeconds) &&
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

  boost::beast::ssl_stream<tcp::socket> _stream;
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
  asio::steady_timer Ticker{Loop};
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
      if (!failure) {
        socket.set_option(tcp::no_delay(true), failure);
        std::make_shared<Connection>(std::move(socket), Tls, Of)->Start();
      }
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
