#pragma once
#include <memory>

template <class T>
using Ref = std::shared_ptr<T>;
template <class T>
using Weak = std::weak_ptr<T>;

/// What several hold and what runs tasks. Interfaces do not derive from it: two paths to Object would be ambiguous.
class Object : public std::enable_shared_from_this<Object> {
 public:
  virtual ~Object() = default;
};

/// The shared hold on an object, asked for by one of its own operations.
template <class T>
Ref<T> Self(T* self) {
  return std::static_pointer_cast<T>(self->shared_from_this());
}

struct IDisposable {
  virtual ~IDisposable() = default;
  virtual void Dispose() = 0;
};

/// Stands where a type is asked for and there is nothing to say.
struct Unit {
  bool operator==(const Unit&) const = default;
};
