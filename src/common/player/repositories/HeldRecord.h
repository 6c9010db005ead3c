#pragma once
#include "common/player/repositories/IRepository.h"

namespace Common {

/// For tests: a record that is stored nowhere. `Made` is what it is at first.
template <class T, class Made = T>
struct HeldRecord : Object, IRepository<T> {
  Ref<T> Data = std::make_shared<Made>();
  Ref<T> Get() override { return Data; }
  void Update(Ref<T> data, RepositoryUpdateReason reason) override {
    Data = std::move(data);
    this->OnUpdated(reason);
  }
};

}  // namespace Common
