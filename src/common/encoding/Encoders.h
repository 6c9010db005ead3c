#pragma once
#include <string>
#include <string_view>

#include "base/Object.h"

class Container;

namespace Common {

/// Stands between a record's JSON and the text that is stored or sent. Any thread.
class IEncoder {
 public:
  virtual ~IEncoder() = default;
  virtual std::string Encode(std::string_view sourceData) const = 0;
  virtual std::string Decode(std::string_view sourceData) const = 0;
};

/// A store asks for its encoder by this.
enum class EncoderId { SyncService, SegmentConfig, TemporaryFile };

/// Leaves texts as they are.
class GenericEncoder : public IEncoder {
 public:
  std::string Encode(std::string_view sourceData) const override { return std::string(sourceData); }
  std::string Decode(std::string_view sourceData) const override { return std::string(sourceData); }
};

/// The packed form of stored records, also the server's: Base64 of the text's length in UTF-16 (4 bytes, the lowest
/// first) and a zlib stream. What looks like Base64 already is not encoded, what is not packed is decoded to itself:
/// older clients stored plain JSON.
class BrmEncoder : public IEncoder {
 public:
  std::string Encode(std::string_view sourceData) const override;
  std::string Decode(std::string_view sourceData) const override;
  /// Packs whatever it is given.
  static std::string EncodeDirectly(std::string_view data);
  /// Fails with Error when the text is not packed, or grows beyond 32 MB.
  static std::string DecodeDirectly(std::string_view data);
};

/// Base64 of a zlib stream. Decoding anything else fails with Error.
class ZipEncoder : public IEncoder {
 public:
  std::string Encode(std::string_view sourceData) const override { return Compress(sourceData); }
  std::string Decode(std::string_view sourceData) const override { return Decompress(sourceData); }
  static std::string Compress(std::string_view sourceData);
  static std::string Decompress(std::string_view sourceData);
};

/// Escapes for HTML; unescapes only JSON whose quotes or line ends are escaped.
class HtmlEncoder : public IEncoder {
 public:
  std::string Encode(std::string_view sourceData) const override;
  std::string Decode(std::string_view sourceData) const override;
};

/// Letters, digits, "+" and "/", then up to three "=", in fours; blanks around it don't count.
bool IsBase64String(std::string_view text);

void InstallEncoders(Container& container);

}  // namespace Common
