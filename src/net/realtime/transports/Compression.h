#pragma once
#include <memory>
#include <span>

#include "net/realtime/shared/Settings.h"

struct z_stream_s;

// Per-message deflate (RFC 7692): whole messages on the way out, their pieces on the way in.

namespace Corvane::Transports {

/// The settings of one direction.
struct DeflateSettings {
  bool Enabled = false;
  bool ContextTakeover = false;                           ///< a message may refer back to those before it
  CompressionPolicy CompressionSettingsPolicy = nullptr;  ///< none: every message is compressed

  std::string ToString() const;
};

class IMessageEncoder {
 public:
  virtual ~IMessageEncoder() = default;
  /// None where the message is to be sent as it is.
  virtual std::optional<std::string> Encode(std::string_view bytes) const = 0;
};

class NoOpMessageEncoder : public IMessageEncoder {
 public:
  std::optional<std::string> Encode(std::string_view) const override { return std::nullopt; }
};

/// Compresses each message on its own.
class DeflateMessageEncoder : public IMessageEncoder {
 public:
  explicit DeflateMessageEncoder(CompressionPolicy policy) : _policy(std::move(policy)) {}
  std::optional<std::string> Encode(std::string_view bytes) const override;

 private:
  CompressionPolicy _policy;
};

class InvalidDataException : public Error {
  using Error::Error;
};
class MessageTooBigException : public Error {
 public:
  MessageTooBigException() : Error("The message is too big.") {}
};

class UncompressedMessageAccumulator {
 public:
  void Accumulate(std::string_view piece) { _message += piece; }
  std::string GetNextMessage() { return std::exchange(_message, {}); }

 private:
  std::string _message;
};

/// Not to be used after a failure.
class DeflateMessageAccumulator {
 public:
  explicit DeflateMessageAccumulator(bool deflateContextTakeover) : _takesOverContext(deflateContextTakeover) {}
  void Accumulate(std::string_view piece) { _compressed += piece; }
  /// Fails with InvalidDataException, or with MessageTooBigException before the message has filled the memory.
  std::string GetNextMessage();

 private:
  void ResetInflater();

  bool _takesOverContext;
  std::string _compressed;
  std::shared_ptr<z_stream_s> _inflater;
};

/// Joins the pieces of compressed and plain messages, which may come by turns.
class SelectiveDeflateMessageAccumulator {
 public:
  SelectiveDeflateMessageAccumulator(size_t bufferSize, bool deflateContextTakeover)
      : _buffer(bufferSize, '\0'), _deflated(deflateContextTakeover) {}

  /// The next piece is received into it; it is always the same buffer.
  std::span<char> RentBuffer() { return _buffer; }
  void Accumulate(size_t receivedCount, bool isCompressed);
  std::string GetNextMessage(bool isCompressed) {
    return isCompressed ? _deflated.GetNextMessage() : _plain.GetNextMessage();
  }

 private:
  std::string _buffer;
  DeflateMessageAccumulator _deflated;
  UncompressedMessageAccumulator _plain;
};

}  // namespace Corvane::Transports
