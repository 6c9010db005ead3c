#pragma once
#include <string>
#include <string_view>
#include <typeinfo>

namespace TypeNameDetail {
template <class T>
consteval std::string_view Raw() {
  std::string_view s = __PRETTY_FUNCTION__;
  s.remove_prefix(s.find("T = ") + 4);
  return s.substr(0, s.size() - 1);
}
}  // namespace TypeNameDetail

/// The full name as the compiler writes it: "Common::Ecs::CleanupSystem".
template <class T>
inline constexpr std::string_view TypeName = TypeNameDetail::Raw<T>();

/// The same of an object whose class is known only at run time.
const std::string& TypeNameOf(const std::type_info& type);

/// As messages and sorted lists show it, with points: "Common.Ecs.CleanupSystem".
std::string DottedName(std::string_view typeName);
/// Cuts off the namespaces; template arguments keep theirs.
constexpr std::string_view ShortName(std::string_view typeName) {
  auto end = typeName.find('<');  // an argument may hold "::"
  auto from = typeName.substr(0, end).rfind("::");
  return from == typeName.npos ? typeName : typeName.substr(from + 2);
}
