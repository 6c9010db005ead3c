#include "net/realtime/shared/Failures.h"

#include "base/TypeName.h"
#include "base/Utf8.h"

namespace Corvane {

void ValidationHelpers::NotBlank(const std::optional<std::string>& value, const std::string& fieldName) {
  NotNull(value, fieldName);
  if (IsBlank(*value)) throw CorvaneValidationException("Field '" + fieldName + "' is blank");
}

std::exception_ptr InnerOf(const std::exception_ptr& failure) {
  if (auto* error = As<Error>(failure)) return error->Inner();
  auto* cancellation = As<CanceledException>(failure);
  return cancellation ? cancellation->Inner() : nullptr;
}

std::exception_ptr GetRootException(std::exception_ptr failure) {
  while (auto inner = InnerOf(failure)) failure = inner;
  return failure;
}

std::string FullTypeNameOf(const std::exception_ptr& failure) {
  auto* known = As<std::exception>(failure);
  return known ? DottedName(TypeNameOf(typeid(*known))) : "unknown";
}

std::string BuildReasonForException(const std::exception_ptr& failure) {
  if (!failure) return "null";
  auto reason = FullTypeNameOf(failure) + ":" + MessageOf(failure);
  auto inner = InnerOf(failure);
  if (!inner) return reason;
  auto* several = As<AggregateError>(failure);
  if (!several) return reason + " -> " + BuildReasonForException(inner);
  for (auto* separator = " -> ["; auto& each : several->Errors) {
    reason += std::exchange(separator, ", ") + BuildReasonForException(each);
  }
  return reason + "]";
}

}  // namespace Corvane
