#include "base/Json.h"

#include <simdjson.h>

#include <charconv>

using namespace simdjson;

static ondemand::value& Of(void* value) { return *static_cast<ondemand::value*>(value); }

static double ParseNumber(std::string_view text) {
  double number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) throw JsonError("a number is wanted");
  return number;
}

static std::string_view Token(ondemand::value& value) {
  std::string_view token = value.raw_json_token();
  return token.substr(0, token.find_last_not_of(" \t\r\n") + 1);
}

// Puts the place in front of what went wrong: inner places are already there.
static std::string Placed(std::string_view where, std::string_view what) {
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
    throw JsonError(Placed(where(), error.what()), std::current_exception());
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

bool JsonReader::Bool() { return Of(_value).get_bool(); }

std::int64_t JsonReader::Integer() {
  std::int64_t whole;
  if (!Of(_value).get_int64().get(whole)) return whole;
  double number = Number();
  constexpr double kExact = 9007199254740992;  // beyond it a double skips whole numbers
  if (number != std::trunc(number) || std::abs(number) > kExact) throw JsonError("a whole number is wanted");
  return std::int64_t(number);
}

double JsonReader::Number() {
  if (Kind() == JsonKind::Text) return ParseNumber(std::string_view(Of(_value).get_string()));
  return Of(_value).get_double();
}

std::string JsonReader::Text() {
  switch (Kind()) {
    case JsonKind::Text: return std::string(std::string_view(Of(_value).get_string()));
    case JsonKind::Number:
    case JsonKind::Bool: return Raw();
    default: throw JsonError("a text is wanted");
  }
}

void JsonReader::Elements(Visitor<JsonReader&> each) {
  int index = 0;
  for (auto element : Of(_value).get_array()) {
    ondemand::value value = element.value();
    JsonReader reader(&value, Context);
    At([&] { return "[" + std::to_string(index) + "]"; }, [&] { each(reader); });
    ++index;
  }
}

void JsonReader::Members(Visitor<JsonReader&, std::string_view> each) {
  for (auto member : Of(_value).get_object()) {
    std::string_view name = member.unescaped_key();
    ondemand::value value = member.value();
    JsonReader reader(&value, Context);
    At([&] { return "." + std::string(name); }, [&] { each(reader, name); });
  }
}

// Walks every part: on-demand reading checks only what is read, and a broken value would be kept and saved for ever.
static void Copy(ondemand::value value, std::string& out) {
  char comma;
  switch (ondemand::json_type(value.type())) {
    case ondemand::json_type::object:
      comma = '{';
      for (auto member : value.get_object()) {
        out += std::exchange(comma, ',');
        const char* key = member.key().value().raw();
        const char* end = key;
        while (*end != '"') end += *end == '\\' ? 2 : 1;
        ((out += '"').append(key, end)) += "\":";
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
  // One parser serves the nested reads of a thread too rarely to share: it keeps the place in its text.
  thread_local std::vector<std::unique_ptr<ondemand::parser>> free;
  auto parser = free.empty() ? std::make_unique<ondemand::parser>() : std::move(free.back());
  if (!free.empty()) free.pop_back();
  struct GiveBack {
    std::unique_ptr<ondemand::parser>& Parser;
    ~GiveBack() { free.push_back(std::move(Parser)); }
  } giveBack{parser};

  padded_string padded(text);
  try {
    ondemand::document document = parser->iterate(padded);
    if (document.is_scalar()) {  // a lone value is no `value` to this parser: a list around it makes it one
      padded_string listed("[" + std::string(text) + "]");
      ondemand::document list = parser->iterate(listed);
      int count = 0;
      for (auto element : list.get_array()) {
        ondemand::value value = element.value();
        JsonReader reader(&value, context);
        read(reader);
        ++count;
      }
      if (count != 1) throw JsonError("one value is wanted");
      return;
    }
    ondemand::value value = document.get_value();
    JsonReader reader(&value, context);
    read(reader);
    const char* rest = nullptr;
    if (!document.current_location().get(rest)) throw JsonError("more text after the value");
  } catch (const simdjson_error& error) {
    throw JsonError(error.what());
  }
}

void JsonWriter::Integer(std::int64_t value) {
  char digits[24];
  Raw({digits, std::to_chars(digits, digits + sizeof digits, value).ptr});
}

template <class T>
static std::string_view Digits(T value, char* digits, size_t size) {
  if (!std::isfinite(value)) throw JsonError("a number that is not finite can't be written");
  char* end = std::to_chars(digits, digits + size, value).ptr;
  if (std::string_view(digits, end).find_first_of(".e") == std::string_view::npos) end = std::copy_n(".0", 2, end);
  return {digits, end};
}
void JsonWriter::Number(double value) {
  char digits[40];
  Raw(Digits(value, digits, sizeof digits - 2));
}
void JsonWriter::Number(float value) {
  char digits[40];
  Raw(Digits(value, digits, sizeof digits - 2));
}

void JsonWriter::Text(std::string_view value) {
  Begin();
  Quote(value);
}

void JsonWriter::Name(std::string_view name) {
  Begin();
  Quote(name);
  _out += _indented ? ": " : ":";
  _named = true;
}

void JsonWriter::Open(char c) {
  Begin();
  _out += c;
  ++_depth;
  _first = true;
}

void JsonWriter::Close(char c) {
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
  _out += '"';
  size_t from = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char c = text[i];
    if (c >= 32 && c != '"' && c != '\\') continue;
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
  _out.append(text, from);
  _out += '"';
}
