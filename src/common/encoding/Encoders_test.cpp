/*
 * Checks the encoders against fixed texts and round trips, among them a packed and a zipped form
 * of "abc" that differ only in the four bytes of length at the front. The cases build their own
 * encoders or container and share no state. Damaged or foreign input is tried on both formats:
 * BrmEncoder's Decode hands it back as it came, ZipEncoder throws.
 */
#include "common/encoding/Encoders.h"

#include <doctest/doctest.h>

#include "base/Container.h"
#include "base/Errors.h"

using namespace Common;

TEST_CASE("records are packed as servers and older clients do") {
  BrmEncoder encoder;
  CHECK(encoder.Encode("abc") == "AwAAAHjaS0xKBgACTQEn");
  CHECK(encoder.Decode("AwAAAHjaS0xKBgACTQEn") == "abc");
  CHECK(encoder.Decode(" AwAAAHjaS0xKBgACTQEn\r\n") == "abc");

  // Two units in UTF-16 for the corn, one for the letter.
  auto block = BrmEncoder::EncodeDirectly(
      "\xF0\x9F\x8C\xBD"
      "a");
  // The length comes first, here 3; counted in UTF-8 bytes it would be 5 and the text would start
  // with "BQ".
  CHECK(block.starts_with("AwAAAH"));
  std::string large;
  for (int i = 0; i < 50000; ++i) large += "{\"crop\":" + std::to_string(i * 7919) + "}";
  CHECK(encoder.Decode(encoder.Encode(large)) == large);
}

TEST_CASE("what isn't packed is decoded to itself") {
  BrmEncoder encoder;
  // "AwAAAHjaS0xKBgACTQEm" ends in a checksum byte of 0x26 instead of 0x27, and "AwAAAHjaS0xK"
  // breaks off inside the stream. Both are valid Base64, so only the unpacking can tell that they
  // are not packed texts.
  for (const char* text : {"", "abcd", "{\"a\":1}", "AwAAAHjaS0xKBgACTQEm", "AwAAAHjaS0xK", "===="}) {
    CAPTURE(text);
    CHECK(encoder.Decode(text) == text);
  }
  CHECK(encoder.Encode("abcd") == "abcd");
  CHECK(encoder.Encode("") == "");
  CHECK_THROWS_AS(BrmEncoder::DecodeDirectly("abcd"), Error);
}

TEST_CASE("zip has no length") {
  CHECK(ZipEncoder::Compress("abc") == "eNpLTEoGAAJNASc=");
  CHECK(ZipEncoder::Decompress("eNpLTEoGAAJNASc=") == "abc");
  CHECK_THROWS_AS(ZipEncoder::Decompress("{}"), Error);
  CHECK_THROWS_AS(ZipEncoder::Decompress("eNpLTEoGAAJNASY="), Error);
}

TEST_CASE("only escaped JSON is unescaped") {
  HtmlEncoder encoder;
  std::string json = "{\"name\":\"\xC3\xA9mile's <farm> & co \xE2\x82\xAC\"}";
  auto escaped = encoder.Encode(json);
  CHECK(escaped == "{&quot;name&quot;:&quot;&#233;mile&#39;s &lt;farm&gt; &amp; co \xE2\x82\xAC&quot;}");
  CHECK(encoder.Decode(escaped) == json);
  CHECK(encoder.Decode(" {\n&#9;&eacute;&euro;&#x41;&none;&;&#xD800;&") ==
        " {\n\t\xC3\xA9\xE2\x82\xAC"
        "A&none;&;&#xD800;&");
  CHECK(encoder.Decode("&quot;a&quot;") == "&quot;a&quot;");
}

TEST_CASE("stores ask for their encoder by its identifier") {
  auto container = std::make_shared<Container>();
  InstallEncoders(*container);
  auto sync = container->Resolve<IEncoder>(EncoderId::SyncService);
  CHECK(sync == container->Resolve<IEncoder>(EncoderId::TemporaryFile));
  CHECK(sync->Encode("abc") != "abc");
  CHECK(container->Resolve<IEncoder>(EncoderId::SegmentConfig)->Encode("abc") == "abc");
}

TEST_CASE("a packed text can't grow without end") {
  // The blanks exceed the limit of 32 MB by one, yet packed they take only some tens of kilobytes:
  // the limit has to count what comes out, not what goes in.
  auto packed = Common::ZipEncoder::Compress(std::string(33 * 1024 * 1024, ' '));
  CHECK_THROWS_WITH(Common::ZipEncoder::Decompress(packed), "The packed text is too large.");
}
