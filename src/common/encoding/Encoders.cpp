#include "common/encoding/Encoders.h"

#include <zlib.h>

#include "base/Base64.h"
#include "base/Container.h"
#include "base/Errors.h"
#include "base/Utf8.h"
#include "common/encoding/Html.h"

namespace Common {
namespace {
constexpr size_t kIntSizeInBytes = 4;
/// The record of a player who has won every level has about a tenth of it.
constexpr size_t kLargestInflated = 32 * 1024 * 1024;

std::string Deflate(std::string_view data) {
  auto size = compressBound(data.size());
  std::string packed(size, '\0');
  compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(data.data()), data.size(),
            Z_BEST_COMPRESSION);
  packed.resize(size);
  return packed;
}

std::string Inflate(std::string_view packed) {
  struct Stream : z_stream {
    Stream() : z_stream{} { inflateInit(this); }
    ~Stream() { inflateEnd(this); }
  } stream;
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.data()));
  stream.avail_in = uInt(packed.size());
  std::string data;
  char part[16384];
  int result = Z_OK;
  while (result == Z_OK) {
    stream.next_out = reinterpret_cast<Bytef*>(part);
    stream.avail_out = sizeof part;
    result = inflate(&stream, Z_NO_FLUSH);
    data.append(part, sizeof part - stream.avail_out);
    if (data.size() > kLargestInflated) throw Error("The packed text is too large.");
  }
  if (result != Z_STREAM_END) throw Error("This is no packed text.");
  return data;
}

std::string FromBase64(std::string_view text) {
  auto bytes = DecodeBase64(text);
  if (!bytes) throw Error("This is no Base64 text.");
  return std::move(*bytes);
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view kBlanks = " \t\r\n\v\f";
  auto from = std::min(text.find_first_not_of(kBlanks), text.size());
  return text.substr(from, text.find_last_not_of(kBlanks) + 1 - from);
}

/// A brace, then an escaped quote or line end, perhaps on the next line.
bool IsEscapedJson(std::string_view text) {
  text = Trim(text);
  if (!text.starts_with('{')) return false;
  text = text.substr(std::min(text.find_first_not_of("\n\r\t", 1), text.size()));
  return text.starts_with("&#10;") || text.starts_with("&#9;") || text.starts_with("&quot;");
}
}  // namespace

bool IsBase64String(std::string_view text) {
  text = Trim(text);
  if (text.size() % 4 != 0) return false;
  for (int i = 0; i < 3 && text.ends_with('='); ++i) text.remove_suffix(1);
  return std::ranges::all_of(text, [](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '+' || c == '/';
  });
}

std::string BrmEncoder::Encode(std::string_view sourceData) const {
  return IsBase64String(sourceData) ? std::string(sourceData) : EncodeDirectly(sourceData);
}

std::string BrmEncoder::Decode(std::string_view sourceData) const {
  if (!sourceData.empty() && IsBase64String(sourceData)) {
    try {
      return DecodeDirectly(sourceData);
    } catch (const Error&) {
      // A short plain text may look like Base64.
    }
  }
  return std::string(sourceData);
}

std::string BrmEncoder::EncodeDirectly(std::string_view data) {
  auto length = std::uint32_t(Utf16Length(data));
  std::string block;
  for (size_t i = 0; i < kIntSizeInBytes; ++i) block += char(length >> 8 * i);
  return EncodeBase64(block + Deflate(data));
}

std::string BrmEncoder::DecodeDirectly(std::string_view data) {
  auto block = FromBase64(data);
  if (block.size() < kIntSizeInBytes) throw Error("This is no packed text.");
  return Inflate(std::string_view(block).substr(kIntSizeInBytes));
}

std::string ZipEncoder::Compress(std::string_view sourceData) { return EncodeBase64(Deflate(sourceData)); }
std::string ZipEncoder::Decompress(std::string_view sourceData) { return Inflate(FromBase64(sourceData)); }

std::string HtmlEncoder::Encode(std::string_view sourceData) const { return EscapeHtml(sourceData); }
std::string HtmlEncoder::Decode(std::string_view sourceData) const {
  return IsEscapedJson(sourceData) ? UnescapeHtml(sourceData) : std::string(sourceData);
}

void InstallEncoders(Container& container) {
  container.Bind<GenericEncoder>().Single();
  container.Bind<BrmEncoder>().Single();
  container.Bind<ZipEncoder>().Single();
  container.Bind<HtmlEncoder>().Single();
  container.Bind<IEncoder>([](InjectContext& context) { return context.Resolve<BrmEncoder>(); })
      .Id(EncoderId::SyncService)
      .Single();
  container.Bind<IEncoder>([](InjectContext& context) { return context.Resolve<GenericEncoder>(); })
      .Id(EncoderId::SegmentConfig)
      .Single();
  container.Bind<IEncoder>([](InjectContext& context) { return context.Resolve<BrmEncoder>(); })
      .Id(EncoderId::TemporaryFile)
      .Single();
}

}  // namespace Common
