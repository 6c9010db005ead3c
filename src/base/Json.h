#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "base/Errors.h"

/// Text that is not what was expected. Says where: "crops[3].stars: a whole number is wanted".
class JsonError : public Error {
  using Error::Error;
};

enum class JsonKind { Null, Bool, Number, Text, List, Object };

/// Calls something that outlives the call; costs no allocation.
template <class... Args>
class Visitor {
 public:
  template <class F>
    requires(!std::is_same_v<std::remove_cvref_t<F>, Visitor>)
  Visitor(F&& call)
      : _object(const_cast<void*>(static_cast<const void*>(&call))),
        _call([](void* object, Args... args) { (*static_cast<std::remove_reference_t<F>*>(object))(args...); }) {}
  void operator()(Args... args) const { _call(_object, args...); }

 private:
  void* _object;
  void (*_call)(void*, Args...);
};

/// One value of a JSON text while it is read. Each value is read once, in the order of the text.
class JsonReader {
 public:
  JsonReader(void* value, void* context) : Context(context), _value(value) {}

  JsonKind Kind();
  bool IsNull() { return Kind() == JsonKind::Null; }
  bool Bool();
  std::int64_t Integer();    ///< also 5.0 and "5"
  std::uint64_t Unsigned();  ///< the same; beyond the signed range too
  double Number();           ///< also "0.5" and what JSON has no numbers for: "NaN", "Infinity"
  std::string Text();        ///< also a number as it stands; null is the empty text
  void Elements(Visitor<JsonReader&> each);
  void Members(Visitor<JsonReader&, std::string_view> each);
  /// The value as it stands in the text, checked to the end.
  std::string Raw();

  /// The code that starts the reading leaves here what some types need to be read.
  void* const Context;

 private:
  void* _value;
};

/// Reads a whole text; fails with JsonError.
void ReadJson(std::string_view text, Visitor<JsonReader&> read, void* context = nullptr);

/// Writes a JSON text, compact or indented for people.
class JsonWriter {
 public:
  explicit JsonWriter(bool indented = false) : _indented(indented) {}

  void Null() { Raw("null"); }
  void Bool(bool value) { Raw(value ? "true" : "false"); }
  void Integer(std::int64_t value);
  void Unsigned(std::uint64_t value);
  void Number(double value);
  void Number(float value);
  /// Bytes that are no UTF-8 become U+FFFD: no reader would take the text otherwise.
  void Text(std::string_view value);
  void Raw(std::string_view json) {
    Begin();
    _out += json;
  }
  void BeginList() { Open('['); }
  void EndList() { Close(']'); }
  void BeginObject() { Open('{'); }
  void Name(std::string_view name);
  /// A name that stands in the code, so that nothing in it needs escaping.
  void KnownName(std::string_view name);
  void EndObject() { Close('}'); }

  std::string Take() { return std::move(_out); }
  /// The code that starts the writing leaves here what some types need to be written.
  void* Context = nullptr;
  bool NamesEnums = false;  ///< enumerations are written by name, for people, in place of their numbers

 private:
  void Begin() {
    if (_first) {
      _first = false;
      if (_indented && _depth) Line();
    } else if (!_named) {
      _out += ',';
      if (_indented) Line();
    }
    _named = false;
  }
  template <class T>
  void WriteNumber(T value);
  void Open(char c);
  void Close(char c);
  void Line();
  void Quote(std::string_view text);

  std::string _out;
  int _depth = 0;
  bool _indented, _first = true, _named = false;
};
