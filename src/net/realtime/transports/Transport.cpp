/*
 * Holds what the transports have in common: making the address from a request, keeping what a
 * start brings, and ending in good order. The start stores request, channels and log before it
 * hands over to the concrete transport, which relies on them. At the end a transport joins its two
 * loops, closes the channels and reports its failure as a transport exception.
 */
#include "net/realtime/transports/Transport.h"

#include "net/http/Uri.h"
#include "net/realtime/shared/Texts.h"

namespace Corvane::Transports {

std::string NameOf(TransportType type) {
  switch (type) {
    case TransportType::WebSocket: return "websocket";
    case TransportType::HttpLongPolling: return "long-polling";
  }
  throw ArgumentOutOfRange("transportType", ToText(type));
}

Uri TransportRequest::GetUri() const {
  auto uri = Endpoint.Uri();
  if (TransportType == Corvane::TransportType::WebSocket) uri.Scheme = Endpoint.Secure() ? "wss" : "ws";
  // This replaces the whole query, so one that the endpoint came with is dropped.
  uri.Query = ::Http::UriQueryBuilder()
                  .AppendArgument("transport_type", NameOf(TransportType))
                  .AppendArgument("transport_sub_protocol", Join(SubProtocols, ","))
                  .AppendArgument(kSessionParameter, Endpoint.SessionId().value_or(""))
                  .Build();
  return uri;
}

Task<> TransportBase::Start(TransportRequest request, TransportChannel channel, TransferMode requestedTransferMode,
                            std::string connectionId, CancellationToken token) {
  _request = std::move(request);
  _channel = std::move(channel);
  _mode = requestedTransferMode;
  _connectionId = std::move(connectionId);
  _log = _log.About(_connectionId);
  co_await InternalStart(std::move(token));
}

const TransportSettings* TransportBase::GetTransportSettings() const {
  if (!_request) return nullptr;
  auto& offered = _request->TransportsSettings;
  auto found = std::ranges::find(offered, NameOf(TransportType()), &TransportSettings::Type);
  // The pointer leads into the stored request and doesn't outlive it.
  return found == offered.end() ? nullptr : &*found;
}

Task<std::exception_ptr> TransportBase::EndOfBoth(Task<> first, Task<> second) {
  // The second task is looked at only after the first has ended, so each loop must itself bring
  // the other to its end. If both fail, the order of the arguments decides, not the time.
  auto firstFailure = co_await FailureOf(std::move(first));
  auto secondFailure = co_await FailureOf(std::move(second));
  co_return firstFailure ? firstFailure : secondFailure;
}

std::exception_ptr TransportBase::AsTransportFailure(const std::exception_ptr& failure) const {
  if (!failure || As<TransportException>(failure)) return failure;
  return std::make_exception_ptr(TransportException(TransportType(), "Communication failed", failure));
}

void TransportBase::CloseChannels() {
  _channel.Dispose();
  while (auto job = _channel.Input.TryRead()) {
    (*job)->TryFail(std::make_exception_ptr(TransportException(TransportType(), "Transport stopped")));
  }
}

}  // namespace Corvane::Transports
