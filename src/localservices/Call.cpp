#include "localservices/Call.h"

#include <charconv>
#include <ranges>

#include "localservices/Crypto.h"

namespace LocalServices {

Refusal Refusal::Of(Json code, const std::string& message) {
  return {400, {{"code", std::move(code)}, {"message", message}, {"incidentId", RandomHex(8)}}};
}

Refusal Refusal::Complaint(const std::string& what, int status) { return {status, Of(status, what).Body, true}; }

Json ParseSent(std::string_view text) {
  constexpr size_t kLongest = 8 << 20;
  constexpr int kDeepest = 64;
  if (text.size() > kLongest) throw Refusal::Complaint("the JSON is too long", 413);
  int depth = 0;
  bool isInText = false;
  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    if (c == '"') {
      isInText = !isInText;
    } else if (isInText) {
      if (c == '\\') ++i;
    } else if (c == '{' || c == '[') {
      if (++depth > kDeepest) throw Refusal::Complaint("the JSON is nested too deeply");
    } else if (c == '}' || c == ']') {
      --depth;
    }
  }
  return Json::parse(text, nullptr, false);
}

std::string_view PathOf(const Request& request) {
  std::string_view target = request.Target;
  if (target.starts_with('/')) target.remove_prefix(1);
  return target.substr(0, target.find('?'));
}

std::string PercentDecoded(std::string_view text) {
  std::string decoded;
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = text[i] == '+' ? ' ' : text[i];
    if (text[i] == '%') {
      auto digits = text.substr(i + 1, 2);
      if (std::from_chars(digits.begin(), digits.end(), byte, 16).ptr - digits.begin() != 2) {
        throw Refusal::Complaint("a broken escape sequence");
      }
      i += 2;
    }
    decoded += char(byte);
  }
  return decoded;
}

static std::vector<std::string> ValuesOf(std::string_view arguments, std::string_view name) {
  std::vector<std::string> values;
  for (auto piece : std::views::split(arguments, '&')) {
    std::string_view argument(piece.begin(), piece.end());
    auto equals = argument.find('=');
    if (equals == argument.npos || PercentDecoded(argument.substr(0, equals)) != name) continue;
    values.push_back(PercentDecoded(argument.substr(equals + 1)));
  }
  return values;
}

std::vector<std::string> Call::Query(std::string_view name) const {
  auto mark = Sent.Target.find('?');
  return ValuesOf(mark == std::string::npos ? "" : Sent.Target.substr(mark + 1), name);
}

std::vector<std::string> Call::Form(std::string_view name) const {
  return ValuesOf(Bytes("application/x-www-form-urlencoded"), name);
}

const std::string& Call::Header(const std::string& name) const {
  auto found = Sent.Headers.find(name);
  if (found == Sent.Headers.end() || found->second.empty()) throw Refusal::Complaint("no header " + name);
  return found->second;
}

const std::string& Call::Bytes(std::string_view mediaType) const {
  auto& type = Header("content-type");
  if (type.substr(0, type.find(';')) != mediaType) throw Refusal::Complaint("the media type is " + type, 415);
  return Sent.Body;
}

const Json& Call::Body() {
  if (!_body) _body = ParseSent(Bytes("application/json"));
  if (_body->is_discarded()) throw Refusal::Complaint("the body is no JSON");
  return *_body;
}

}  // namespace LocalServices
