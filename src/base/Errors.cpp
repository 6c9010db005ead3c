/*
 * Turns exception pointers into text, either the message alone or a description that follows the
 * inner causes by recursion.
 */
#include "base/Errors.h"

#include "base/TypeName.h"

static std::string JoinMessages(const std::vector<std::exception_ptr>& errors) {
  std::string text = "One or more errors occurred.";
  for (auto& error : errors) text += " (" + MessageOf(error) + ")";
  return text;
}

// The base is built before the member, so the messages and the first error are read before the
// vector is moved away.
AggregateError::AggregateError(std::vector<std::exception_ptr> errors)
    : Error(JoinMessages(errors), errors.empty() ? nullptr : errors.front()), Errors(std::move(errors)) {}

std::string MessageOf(const std::exception_ptr& failure) {
  if (!failure) return "";
  auto* known = As<std::exception>(failure);
  return known ? known->what() : "an unknown failure";
}

std::string DescribeFailure(const std::exception_ptr& failure) {
  if (!failure) return "";
  auto* known = As<std::exception>(failure);
  std::string text = known ? DottedName(TypeNameOf(typeid(*known))) + ": " + known->what() : MessageOf(failure);
  // Tested first because an aggregate's Inner is just its first error, which would hide the
  // others.
  if (auto* several = As<AggregateError>(failure)) {
    for (auto& error : several->Errors) text += "\n ---> " + DescribeFailure(error);
  } else if (auto* error = As<Error>(failure); error && error->Inner()) {
    text += "\n ---> " + DescribeFailure(error->Inner());
  }
  return text;
}
