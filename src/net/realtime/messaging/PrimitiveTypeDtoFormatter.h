#pragma once
#include "net/realtime/shared/DtoFormatter.h"

namespace Messaging {

/// Reads payloads that are a bare number, boolean or text. Every other type is left to the default formatter.
class PrimitiveTypeDtoFormatter : public Corvane::IDtoFormatter {
 public:
  explicit PrimitiveTypeDtoFormatter(Ref<IDtoFormatter> defaultFormatter) : _default(std::move(defaultFormatter)) {}

  using IDtoFormatter::Deserialize;
  using IDtoFormatter::Serialize;
  std::string Serialize(const Corvane::DtoType& type, const void* value) const override {
    return _default->Serialize(type, value);
  }
  Ref<void> Deserialize(const Corvane::DtoType& type, std::string_view text) const override;

 private:
  Ref<IDtoFormatter> _default;
};

}  // namespace Messaging
