#pragma once
#include <string>
#include <string_view>

#include "base/Fields.h"
#include "common/data/OrderedMap.h"

namespace EventStream {

/// Something that happened, for the analytics streams: fields in the order in which they were first set.
struct Event {
  std::string Name;
  Common::OrderedMap<std::string, JsonText> Fields;

  /// Sets a field to anything that can be written as JSON; an empty optional is null.
  ///   stream.SendAuthorized(events.Create("harvest").With("count", 3));
  template <class Self, class T>
  Self&& With(this Self&& self, std::string key, const T& value) {
    if constexpr (std::is_convertible_v<const T&, std::string_view>) {
      self.Fields[std::move(key)] = {ToJson(std::string(std::string_view(value)))};
    } else {
      self.Fields[std::move(key)] = {ToJson(value)};
    }
    return std::forward<Self>(self);
  }
};

}  // namespace EventStream
