#pragma once
#include "base/Channel.h"
#include "net/realtime/sockets/Stream.h"

namespace Corvane::Sockets {

/// For tests: one end of a connection inside the process. The other end is OtherEnd(), or the test itself through the
/// two channels.
struct MemoryStream : Object, IStream {
  Channel<std::string> Incoming, Outgoing;
  bool IsDisposed = false;

  Ref<MemoryStream> OtherEnd() const {
    auto other = std::make_shared<MemoryStream>();
    other->Incoming = Outgoing;
    other->Outgoing = Incoming;
    return other;
  }
  /// All that was written since the last call.
  std::string TakeWritten() const {
    std::string written;
    while (auto piece = Outgoing.TryRead()) written += *piece;
    return written;
  }

  Task<size_t> Read(std::span<char> buffer) override {
    if (_offset == _piece.size() && !IsDisposed) {
      _piece = (co_await Incoming.Read()).value_or("");
      _offset = 0;
    }
    if (IsDisposed) throw IOException("The stream is closed.");
    size_t count = _piece.copy(buffer.data(), buffer.size(), _offset);
    _offset += count;
    co_return count;
  }
  Task<> Write(std::string bytes) override {
    if (!Outgoing.TryWrite(std::move(bytes))) throw IOException("The stream is closed.");
    co_return;
  }
  void Dispose() override {
    IsDisposed = true;
    Incoming.TryClose();
    Outgoing.TryClose();
  }

 private:
  std::string _piece;
  size_t _offset = 0;
};

}  // namespace Corvane::Sockets
