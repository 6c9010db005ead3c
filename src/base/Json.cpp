/*
 * Reads JSON with simdjson's on-demand parser and writes it by appending to one string. ReadJson
 * wraps the text in a list, borrows a parser from its thread's store and hands the single value to
 * a visitor, which goes down through Elements and Members. Values are parsed as the text is
 * walked, so they must be used in order and within the visit. JsonWriter works out commas and line
 * breaks in Begin from _depth, _first and _named.
 */
#include "base/Json.h"

#include <simdjson.h>

#include <charconv>
#include <cstring>

#include "base/Utf8.h"

using namespace simdjson;

// The pointer leads to a local of ReadJson, Elements or Members, so a reader is good only during
// the visit it is passed to.
static ondemand::value& Of(void* value) { return *static_cast<ondemand::value*>(value); }

// Reading goes down by recursion, so a text from outside could otherwise use up the stack.
static void CheckDepth(ondemand::value& value) {
  constexpr int kDeepest = 128;
  if (value.current_depth() > kDeepest) throw JsonError("the values are nested too deeply");
}

template <class T>
static bool Parse(std::string_view text, T& number) {
  // The whole text must be the number: "5x" and " 5" fail. For a double, from_chars also takes
  // "NaN" and "Infinity", so what WriteNumber puts as text can be read back.
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}

static std::string_view Token(ondemand::value& value) {
  std::string_view token = value.raw_json_token();
  return token.substr(0, token.find_last_not_of(" \t\r\n") + 1);
}

// Puts the place in front of what went wrong: inner places are already there.
static std::string Placed(std::string_view where, std::string_view what) {
  // An error grows from ".stars: a whole number is wanted" to "[3].stars: ..." and
  // ".crops[3].stars: ..."; only the innermost place gets the colon. ReadJson drops the leading
  // dot.
  bool isPath = what.starts_with('.') || what.starts_with('[');
  return std::string(where) + (isPath ? "" : ": ") + std::string(what);
}

template <class F>
static void At(F where, Visitor<> read) {
  try {
    read();
  } catch (const simdjson_error& error) {
    throw JsonError(Placed(where(), error.what()));
  } catch (const JsonError& error) {
    throw JsonError(Placed(where(), error.what()));
  }
}

JsonKind JsonReader::Kind() {
  switch (ondemand::json_type(Of(_value).type())) {
    case ondemand::json_type::array: return JsonKind::List;
    case ondemand::json_type::object: return JsonKind::Object;
    case ondemand::json_type::number: return JsonKind::Number;
    case ondemand::json_type::string: return JsonKind::Text;
    case ondemand::json_type::boolean: return JsonKind::Bool;
    case ondemand::json_type::null: return JsonKind::Null;
  }
  throw JsonError("no JSON value");
}

// A value of the wrong kind is a JsonError that the types which read it may handle.
template <class T>
static T Take(simdjson_result<T> result) {
  T value;
  if (auto error = std::move(result).get(value)) throw JsonError(error_message(error));
  return value;
}

bool JsonReader::Bool() { return Take(Of(_value).get_bool()); }

// A whole number may also stand as 5.0 or as a text.
template <class T>
static T WholeFrom(ondemand::value& value) {
  T whole;
  double number;
  if (ondemand::json_type(value.type()) == ondemand::json_type::string) {
    std::string_view text = Take(value.get_string());
    // Tried first because it is exact over the full range of T; "5.0" fails here and goes by way
    // of the double.
    if (Parse(text, whole)) return whole;
    if (!Parse(text, number)) throw JsonError("a number is wanted");
  } else {
    number = Take(value.get_double());
  }
  constexpr double kExact = 9007199254740992;  // beyond it a double skips whole numbers
  // NaN fails the first test, as it equals nothing, and infinity the second. With an unsigned T,
  // -1 fails the third, so the cast below stays in range.
  if (number != std::trunc(number) || std::abs(number) > kExact || (number < 0 && std::is_unsigned_v<T>)) {
    throw JsonError("a whole number is wanted");
  }
  return T(number);
}
std::int64_t JsonReader::Integer() {
  std::int64_t whole;
  // get returns an error code, so true means that the plain read failed. The value is not used up
  // by that, and WholeFrom can try again.
  return Of(_value).get_int64().get(whole) ? WholeFrom<std::int64_t>(Of(_value)) : whole;
}
std::uint64_t JsonReader::Unsigned() {
  std::uint64_t whole;
  return Of(_value).get_uint64().get(whole) ? WholeFrom<std::uint64_t>(Of(_value)) : whole;
}

double JsonReader::Number() {
  double number;
  if (!Of(_value).get_double().get(number)) return number;
  if (Kind() != JsonKind::Text || !Parse(Take(Of(_value).get_string()), number)) {
    throw JsonError("a number is wanted");
  }
  return number;
}

std::string JsonReader::Text() {
  std::string_view text;
  if (!Of(_value).get_string().get(text)) return std::string(text);
  switch (Kind()) {
    case JsonKind::Null: return {};
    case JsonKind::Number:
    case JsonKind::Bool: return Raw();
    default: throw JsonError("a text is wanted");
  }
}

void JsonReader::Elements(Visitor<JsonReader&> each) {
  CheckDepth(Of(_value));
  int index = 0;
  for (auto element : Of(_value).get_array()) {
    ondemand::value value = element.value();
    JsonReader reader(&value, Context);
    At([&] { return "[" + std::to_string(index) + "]"; }, [&] { each(reader); });
    ++index;
  }
}

// The name as it stands, without its quotes.
static std::string_view RawName(ondemand::field& member) {
  const char* name = member.key().raw();
  auto* end = static_cast<const char*>(std::memchr(name, '"', SIZE_MAX));  // the parser has seen that it is there
  if (end[-1] == '\\') {  // an escaped quote, or the end after an escaped backslash
    for (end = name; *end != '"';) end += *end == '\\' ? 2 : 1;
  }
  return {name, end};
}

void JsonReader::Members(Visitor<JsonReader&, std::string_view> each) {
  CheckDepth(Of(_value));
  for (auto next : Of(_value).get_object()) {
    ondemand::field member = std::move(next);
    std::string_view name = RawName(member);
    // RawName has to come first, since unescaped_key uses the key up.
    if (name.contains('\\')) name = member.unescaped_key();
    ondemand::value value = member.value();
    JsonReader reader(&value, Context);
    At([&] { return "." + std::string(name); }, [&] { each(reader, name); });
  }
}

// Walks every part: on-demand reading checks only what is read, and a broken value would be kept and saved for ever.
static void Copy(ondemand::value value, std::string& out) {
  CheckDepth(value);
  char comma;
  switch (ondemand::json_type(value.type())) {
    case ondemand::json_type::object:
      // The first exchange writes the bracket, later ones a comma. If the bracket is still there
      // at the end, nothing was written and the empty pair is given whole.
      comma = '{';
      for (auto next : value.get_object()) {
        ondemand::field member = std::move(next);
        out += std::exchange(comma, ',');
        ((out += '"') += RawName(member)) += "\":";
        Copy(member.value(), out);
      }
      out += comma == '{' ? "{}" : "}";
      return;
    case ondemand::json_type::array:
      comma = '[';
      for (auto element : value.get_array()) {
        out += std::exchange(comma, ',');
        Copy(element.value(), out);
      }
      out += comma == '[' ? "[]" : "]";
      return;
    case ondemand::json_type::string: {
      // The token is copied as spelled, escapes included; the conversion after it serves only to
      // throw if the string is broken.
      out += Token(value);
      (void)std::string_view(value.get_string());
      return;
    }
    case ondemand::json_type::number: {
      out += Token(value);
      (void)double(value.get_double());
      return;
    }
    case ondemand::json_type::boolean: out += bool(value.get_bool()) ? "true" : "false"; return;
    case ondemand::json_type::null:
      if (!value.is_null()) throw JsonError("no JSON value");
      out += "null";
      return;
  }
}

std::string JsonReader::Raw() {
  std::string out;
  Copy(Of(_value), out);
  return out;
}

void ReadJson(std::string_view text, Visitor<JsonReader&> read, void* context) {
  // A parser keeps the place in its text: a read inside a read needs one of its own.
  thread_local std::vector<std::unique_ptr<ondemand::parser>> free;
  auto parser = free.empty() ? std::make_unique<ondemand::parser>() : std::move(free.back());
  if (!free.empty()) free.pop_back();
  struct GiveBack {
    std::unique_ptr<ondemand::parser>& Parser;
    // Runs on every way out, also after an exception; the document that uses the parser lives in
    // the inner block and is gone by then.
    ~GiveBack() {
      constexpr size_t kMostKept = 100'000;  // bytes of text, for each of which it keeps five
      if (Parser->capacity() <= kMostKept) free.push_back(std::move(Parser));
    }
  } giveBack{parser};

  // The outermost value is treated otherwise than all others by this parser; a list around it makes it one of them.
  padded_string listed(text.size() + 2);
  listed.data()[0] = '[';
  std::copy_n(text.data(), text.size(), listed.data() + 1);
  listed.data()[text.size() + 1] = ']';
  try {
    ondemand::document document = parser->iterate(listed);
    int count = 0;
    for (auto element : document.get_array()) {
      // Once wrapped, "1, 2" is a proper list, so only the count shows the second value. An empty
      // text leaves it at 0.
      if (count++) throw JsonError("one value is wanted, there are more");
      ondemand::value value = element.value();
      JsonReader reader(&value, context);
      read(reader);
    }
    if (!count) throw JsonError("there is no value");
    const char* rest = nullptr;
    // At the true end there is no location and get gives an error. A text such as "1]" closes the
    // list early, so the added bracket is still to come.
    if (!document.current_location().get(rest)) throw JsonError("more text after the value");
  } catch (const simdjson_error& error) {
    throw JsonError(error.what());
  } catch (const JsonError& error) {
    if (*error.what() != '.') throw;
    throw JsonError(error.what() + 1);
  }
}

void JsonWriter::Integer(std::int64_t value) {
  char digits[24];
  Raw({digits, std::to_chars(digits, digits + sizeof digits, value).ptr});
}
void JsonWriter::Unsigned(std::uint64_t value) {
  char digits[24];
  Raw({digits, std::to_chars(digits, digits + sizeof digits, value).ptr});
}

template <class T>
void JsonWriter::WriteNumber(T value) {
  // JSON has no such numbers; refusing them would keep the whole record from being saved.
  if (!std::isfinite(value)) return Text(std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity");
  char digits[40];
  char* end;
  constexpr T kShort = 1e15;  // below it a whole number stands without an exponent
  // The bound is tested first, or the conversion to an integer could overflow. Minus zero would
  // lose its sign there, so it takes the other branch and ends as -0.0.
  if (std::abs(value) < kShort && value == T(std::int64_t(value)) && (value != 0 || !std::signbit(value))) {
    end = std::to_chars(digits, std::end(digits), std::int64_t(value)).ptr;
  } else {
    end = std::to_chars(digits, std::end(digits), value).ptr;
    if (std::string_view(digits, end).find_first_of(".e") != std::string_view::npos) return Raw({digits, end});
  }
  // Marks the number as fractional: 3 becomes 3.0 and 1234567890123456 gets the same ending, while
  // 0.5 and 1e+15 have returned above.
  Raw({digits, std::copy_n(".0", 2, end)});
}
void JsonWriter::Number(double value) { WriteNumber(value); }
void JsonWriter::Number(float value) { WriteNumber(value); }

void JsonWriter::Text(std::string_view value) {
  Begin();
  Quote(value);
}

void JsonWriter::Name(std::string_view name) {
  Begin();
  Quote(name);
  _out += _indented ? ": " : ":";
  // Tells the next Begin that a value belongs to this name, so that it writes no comma between
  // them.
  _named = true;
}

void JsonWriter::KnownName(std::string_view name) {
  Begin();
  ((_out += '"') += name) += _indented ? "\": " : "\":";
  _named = true;
}

void JsonWriter::Open(char c) {
  Begin();
  _out += c;
  ++_depth;
  _first = true;
}

void JsonWriter::Close(char c) {
  // Lowered before Line, so that the bracket lines up with its parent's entries. An empty list or
  // object stays on one line. Clearing _first below gives the next sibling its comma.
  --_depth;
  if (!_first && _indented) Line();
  _out += c;
  _first = false;
}

void JsonWriter::Line() {
  _out += '\n';
  _out.append(size_t(_depth) * 2, ' ');
}

void JsonWriter::Quote(std::string_view text) {
  static constexpr auto kNeedsCare = [] {
    std::array<bool, 256> care{};
    for (int c = 0; c < 32; ++c) care[size_t(c)] = true;
    care['"'] = care['\\'] = true;
    for (size_t c = 128; c < 256; ++c) care[c] = true;
    return care;
  }();
  size_t start = _out.size(), from = 0;
  bool checked = false;
  _out += '"';
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char c = text[i];
    if (!kNeedsCare[c]) continue;
    if (c >= 128) {
      // Checked once for the whole text, at its first byte beyond ASCII. If it is broken, all that
      // was written here is taken back and the repaired text is quoted anew; this ends only
      // because the repaired text passes the check.
      if (!std::exchange(checked, true) && !validate_utf8(text.data(), text.size())) {
        _out.resize(start);
        return Quote(RepairUtf8(text));
      }
      continue;
    }
    _out.append(text, from, i - from);
    from = i + 1;
    if (c == '"' || c == '\\') {
      (_out += '\\') += char(c);
    } else if (c == '\n') {
      _out += "\\n";
    } else {
      char escaped[8];
      std::snprintf(escaped, sizeof escaped, "\\u%04x", c);
      _out += escaped;
    }
  }
  // Copies the run since the last escape, which is the whole text when nothing needed one.
  _out.append(text, from);
  _out += '"';
}
