#pragma once
#include "base/Fields.h"

namespace Http {

class DtoFormatterException : public Error {
  using Error::Error;
};

/// Turns the records of calls into JSON and back, by their member tables.
namespace DtoFormatter {

template <class T>
std::string Serialize(const T& value) {
  try {
    return ToJson(value);
  } catch (const std::exception&) {
    throw DtoFormatterException("Failed to encode", std::current_exception());
  }
}

/// An optional or a Ref is none where the text is blank. A failure doesn't quote the text, which may hold tokens.
template <class T>
T Deserialize(std::string_view text) {
  if (TypeOf<T>::Info().CanBeNull && text.find_first_not_of(" \t\r\n") == text.npos) return T();
  try {
    return ParseJson<T>(text);
  } catch (const JsonError&) {
    throw DtoFormatterException("Failed to deserialize a string of " + std::to_string(text.size()) + " bytes to type " +
                                    DottedName(TypeName<T>),
                                std::current_exception());
  }
}

/// A value that was carried unread, as the record that it is.
template <class T>
T Cast(const JsonText& value) {
  if (value == JsonText()) throw DtoFormatterException("Unable to cast from 'null' to type " + DottedName(TypeName<T>));
  return Deserialize<T>(value.Text);
}

}  // namespace DtoFormatter
}  // namespace Http
