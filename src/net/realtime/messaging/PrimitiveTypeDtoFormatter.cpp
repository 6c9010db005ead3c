/*
 * Turns a payload's text into a number, boolean or string with one parser for each supported C++
 * type, and hands other types to the default formatter.
 */
#include "net/realtime/messaging/PrimitiveTypeDtoFormatter.h"

#include "net/realtime/messaging/MessageData.h"

namespace Messaging {

Ref<void> PrimitiveTypeDtoFormatter::Deserialize(const Corvane::DtoType& type, std::string_view text) const {
  Ref<void> value;
  auto read = [&]<class T>(std::optional<T> (*parse)(std::string_view)) {
    if (type.Info != &TypeOf<T>::Info()) return;
    auto parsed = parse(text);
    if (!parsed) throw Corvane::DtoFormatterException("The text is no " + type.Name + ".");
    value = std::make_shared<T>(*parsed);
  };
  read(Corvane::ParseNumber<std::int16_t>);
  read(Corvane::ParseNumber<std::int32_t>);
  read(Corvane::ParseNumber<std::int64_t>);
  read(Corvane::ParseNumber<double>);
  read(ParseBoolean);
  // The plus turns the lambda into a plain function pointer, from which read can deduce T.
  read(+[](std::string_view whole) { return std::optional(std::string(whole)); });
  // A parsed 0, false or empty text is still a non-null pointer.
  return value ? value : _default->Deserialize(type, text);
}

}  // namespace Messaging
