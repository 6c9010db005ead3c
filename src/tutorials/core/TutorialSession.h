#pragma once
#include <set>
#include <typeindex>

namespace Common::Tutorial {

/// The lessons that were shown since the application started, for those that come once in a run.
class TutorialSession {
 public:
  template <class TStep>
  bool WasShown() const {
    return _shown.contains(typeid(TStep));
  }
  template <class TStep>
  void SetShown() {
    _shown.insert(typeid(TStep));
  }

 private:
  std::set<std::type_index> _shown;
};

}  // namespace Common::Tutorial
