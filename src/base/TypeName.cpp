/*
 * Turns the compiler's type names into readable ones. Each demangled name is made once, kept
 * behind a mutex for the life of the program and handed out by reference.
 */
#include "base/TypeName.h"

#include <cxxabi.h>

#include <mutex>
#include <typeindex>

const std::string& TypeNameOf(const std::type_info& type) {
  static std::mutex lock;
  static std::unordered_map<std::type_index, std::string> names;  // its entries never move
  std::lock_guard hold(lock);
  auto& name = names[type];
  if (name.empty()) {
    int status = 0;
    // __cxa_demangle allocates its result with malloc, so free has to release it. On failure it
    // gives null, and the raw name is stored instead.
    std::unique_ptr<char, decltype(&std::free)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                     &std::free);
    name = text ? text.get() : type.name();
  }
  return name;
}

std::string DottedName(std::string_view typeName) {
  std::string out;
  for (size_t i = 0; i < typeName.size(); ++i) {
    if (typeName.substr(i).starts_with("::")) {
      out += '.';
      ++i;
    } else {
      out += typeName[i];
    }
  }
  return out;
}
