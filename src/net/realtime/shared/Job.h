#pragma once
#include "base/Channel.h"
#include "net/realtime/shared/Tasks.h"

namespace Corvane {

/// Work that one loop hands to another. It ends once: by the first of the Try operations, or by its token.
template <class T>
class Job {
 public:
  explicit Job(T payload, const CancellationToken& token = {})
      : Payload(std::move(payload)), _cancelled(token.Register([ended = _ended] { ended.TrySetCanceled(); })) {}

  T Payload;
  Task<> Completion() const { return AwaitLater(_ended); }
  bool IsDone() const { return _ended.IsDone(); }
  bool TryComplete() const { return _ended.TrySetResult(); }
  bool TryFail(std::exception_ptr failure) const { return _ended.TrySetException(std::move(failure)); }
  bool TryCancel() const { return _ended.TrySetCanceled(); }

 private:
  CompletionSource<> _ended;
  CancellationRegistration _cancelled;
};

/// One side of two channels between a transport and a protocol.
template <class TIn, class TOut = TIn>
struct ChannelConnection {
  Channel<TIn> Input;
  Channel<TOut> Output;

  ChannelConnection<TOut, TIn> OtherSide() const { return {Output, Input}; }
  void Dispose() const {
    Input.TryClose();
    Output.TryClose();
  }
};

using Bytes = std::string;
using SendJob = Ref<Job<Bytes>>;
/// Reads what is to be sent, and writes each whole message that has come.
using TransportChannel = ChannelConnection<SendJob, Bytes>;
using ProtocolChannel = ChannelConnection<Bytes, SendJob>;

}  // namespace Corvane
