#pragma once
#include "base/Fields.h"

// What knows whether it was changed since its mark was last cleared. Reading from JSON doesn't mark.

namespace Common {

/// A value that is marked by every assignment, also of the value that it has.
template <class T>
class Dirty {
 public:
  Dirty() = default;
  Dirty(T value) : _value(std::move(value)) {}
  Dirty& operator=(T value) {
    _value = std::move(value);
    _isDirty = true;
    return *this;
  }
  Dirty& operator+=(T value) { return *this = T(_value + value); }
  Dirty& operator++() { return *this += T(1); }
  operator const T&() const { return _value; }
  const T& operator->() const { return _value; }
  const T& Value() const { return _value; }

  bool IsDirty() const { return _isDirty; }
  void SetNoDirty() { _isDirty = false; }

 private:
  T _value{};  // the first: in JSON it stands for the whole
  bool _isDirty = false;
};

/// A list that is marked by Add and Set, not by what removes or sorts.
template <class T>
class DirtyList : public std::vector<T> {
 public:
  using std::vector<T>::vector;
  void Add(T item) {
    _isDirty = true;
    this->push_back(std::move(item));
  }
  void Set(size_t index, T item) {
    _isDirty = true;
    this->at(index) = std::move(item);
  }

  bool IsDirty() const { return _isDirty; }
  void SetNoDirty() { _isDirty = false; }
  void SetDirty(bool isDirty) { _isDirty = isDirty; }

 private:
  bool _isDirty = false;
};

/// The list or one of the records in it is marked.
template <class T>
bool IsListDirty(const DirtyList<Ref<T>>& list) {
  return list.IsDirty() || std::ranges::any_of(list, [](auto& item) { return item && item->IsDirty(); });
}
template <class T>
void SetListNoDirty(DirtyList<Ref<T>>& list) {
  list.SetNoDirty();
  for (auto& item : list) {
    if (item) item->SetNoDirty();
  }
}

}  // namespace Common

template <class T>
struct TypeOf<Common::Dirty<T>> : TypeOf<T> {};
template <class T>
struct TypeOf<Common::DirtyList<T>> : TypeOf<std::vector<T>> {};
