#pragma once
#include "base/Fields.h"

namespace Corvane {

class DtoFormatterException : public Error {
  using Error::Error;
};

/// A type of record, for code that learns it at run time.
struct DtoType {
  template <class T>
  static DtoType Of() {
    return {DottedName(TypeName<T>), &TypeOf<T>::Info(), []() -> Ref<void> { return std::make_shared<T>(); }};
  }
  std::string Name;
  const TypeInfo* Info;
  Ref<void> (*Make)();
};

/// Turns records into text and back. Any thread. A failure doesn't quote the text, which may hold tokens.
class IDtoFormatter {
 public:
  virtual ~IDtoFormatter() = default;
  virtual std::string Serialize(const DtoType& type, const void* value) const = 0;
  virtual Ref<void> Deserialize(const DtoType& type, std::string_view text) const = 0;

  template <class T>
  std::string Serialize(const T& value) const {
    return Serialize(DtoType::Of<T>(), &value);
  }
  template <class T>
  T Deserialize(std::string_view text) const {
    return std::move(*std::static_pointer_cast<T>(Deserialize(DtoType::Of<T>(), text)));
  }
};

/// JSON in which a text member also takes an object or a list, as its compact text.
class NestedJsonDtoFormatter : public IDtoFormatter {
 public:
  using IDtoFormatter::Deserialize;
  using IDtoFormatter::Serialize;
  std::string Serialize(const DtoType& type, const void* value) const override;
  Ref<void> Deserialize(const DtoType& type, std::string_view text) const override;
};

/// What stands for a text in an error that must not quote it.
std::string MaskedText(std::string_view text);

}  // namespace Corvane
