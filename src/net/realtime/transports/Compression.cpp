/*
 * Turns whole messages into raw DEFLATE data without the tail of the flush, and received pieces
 * back into messages. The encoder starts a new stream for each message and keeps no state, while
 * the accumulator keeps its inflater from one message to the next. A receiver fills the rented
 * buffer, hands over the count with Accumulate, and after the last piece calls GetNextMessage with
 * the same isCompressed.
 */
#include "net/realtime/transports/Compression.h"

#define ZLIB_CONST
#include <zlib.h>

#include "net/realtime/shared/Logging.h"
#include "net/realtime/websocket/IWebSocket.h"

namespace Corvane::Transports {

constexpr int kRawDeflate = -MAX_WBITS;  // no header, no checksum
/// The end of the empty block that a flush writes. The sender takes it off, and the receiver puts it back.
constexpr std::string_view kFrameTail("\x00\x00\xFF\xFF", 4);

static void SetInput(z_stream& stream, std::string_view bytes) {
  stream.next_in = reinterpret_cast<const Bytef*>(bytes.data());
  stream.avail_in = uInt(bytes.size());
}

static void SetOutput(z_stream& stream, std::span<char> space) {
  stream.next_out = reinterpret_cast<Bytef*>(space.data());
  stream.avail_out = uInt(space.size());
}

std::string DeflateSettings::ToString() const {
  return Format("(enabled={}, contextTakeover={})", Enabled, ContextTakeover);
}

std::optional<std::string> DeflateMessageEncoder::Encode(std::string_view bytes) const {
  constexpr int kMemoryLevel = 8, kRoomToFlush = 16;
  if (_policy && !_policy(bytes)) return std::nullopt;
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, kRawDeflate, kMemoryLevel, Z_DEFAULT_STRATEGY) != Z_OK) {
    throw std::bad_alloc();
  }
  // deflateBound doesn't count the flush. With the extra room a single call to deflate is enough.
  std::string compressed(deflateBound(&stream, bytes.size()) + kRoomToFlush, '\0');
  SetInput(stream, bytes);
  SetOutput(stream, compressed);
  deflate(&stream, Z_SYNC_FLUSH);  // no final block: some servers take that for the end of the connection
  // An empty message compresses to 5 bytes, and 1 is left without the tail.
  compressed.resize(stream.total_out - kFrameTail.size());
  deflateEnd(&stream);
  return compressed;
}

std::string DeflateMessageAccumulator::GetNextMessage() {
  // Made with the first compressed message, so plain connections don't pay for it.
  if (!_inflater) {
    _inflater.reset(new z_stream{}, [](z_stream* stream) {
      inflateEnd(stream);
      delete stream;
    });
    if (inflateInit2(_inflater.get(), kRawDeflate) != Z_OK) throw std::bad_alloc();
  }
  _compressed += kFrameTail;
  SetInput(*_inflater, _compressed);
  std::string message;
  std::array<char, 16 << 10> piece;
  int result;
  do {
    SetOutput(*_inflater, piece);
    result = inflate(_inflater.get(), Z_SYNC_FLUSH);
    if (result != Z_OK && result != Z_STREAM_END && result != Z_BUF_ERROR) {
      throw InvalidDataException("The message is no valid DEFLATE data.");
    }
    message.append(piece.data(), piece.size() - _inflater->avail_out);
    // Checked after each piece, so the text outgrows the limit by 16384 bytes at most.
    if (message.size() > WebSockets::kLargestMessage) throw MessageTooBigException();
  } while (result == Z_OK && !_inflater->avail_out);
  _compressed.clear();
  // After a final block the inflater takes nothing more until it is reset.
  if (result == Z_STREAM_END || !_takesOverContext) ResetInflater();
  return message;
}

// A sender that ends its stream with a final block may still refer back to it.
void DeflateMessageAccumulator::ResetInflater() {
  std::vector<Bytef> history(_takesOverContext ? 1 << MAX_WBITS : 0);
  uInt length = 0;
  // The last 32768 bytes at most are saved first, because the reset forgets them.
  if (_takesOverContext) inflateGetDictionary(_inflater.get(), history.data(), &length);
  inflateReset(_inflater.get());
  if (length) inflateSetDictionary(_inflater.get(), history.data(), length);
}

void SelectiveDeflateMessageAccumulator::Accumulate(size_t receivedCount, bool isCompressed) {
  std::string_view piece(_buffer.data(), receivedCount);
  isCompressed ? _deflated.Accumulate(piece) : _plain.Accumulate(piece);
}

}  // namespace Corvane::Transports
