#pragma once
#include <typeinfo>

#include "base/TypeName.h"

/// A class as data: tells its name, and whether it is or derives from another one, without an object of it.
class ClassId {
 public:
  ClassId() = default;
  template <class T>
  static ClassId Of() {
    return ClassId(typeid(T), [] { throw static_cast<T*>(nullptr); });
  }

  explicit operator bool() const { return _type; }
  bool operator==(const ClassId& other) const {
    return _type == other._type || (_type && other._type && *_type == *other._type);
  }
  /// "Common::Shop::ShopState"
  std::string Name() const { return _type ? TypeNameOf(*_type) : ""; }

  /// Takes some microseconds.
  template <class Base>
  bool Is() const {
    if (!_type) return false;
    try {
      _throw();  // a handler for pointers to Base takes pointers to all that derive from it
    } catch (Base*) {
      return true;
    } catch (...) {
    }
    return false;
  }

 private:
  ClassId(const std::type_info& type, void (*throwPointer)()) : _type(&type), _throw(throwPointer) {}
  const std::type_info* _type = nullptr;
  void (*_throw)() = nullptr;
};
