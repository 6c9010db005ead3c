#pragma once
#include "common/player/storage/DataProvider.h"

namespace Common {

/// The record that `read` makes of the stored text. Where `read` fails with JsonError, the text is set aside and the
/// one that takes its place is tried; the last is the empty one.
template <class T>
Task<Ref<T>> LoadRecord(Ref<IDataProvider> store, std::string key, std::function<Task<Ref<T>>(std::string)> read) {
  for (auto text = store->GetText(key); !text.empty();) {
    try {
      co_return co_await read(std::move(text));
    } catch (const JsonError&) {
      text = store->SetAside(key, std::current_exception());
    }
  }
  co_return co_await read("");
}

}  // namespace Common
