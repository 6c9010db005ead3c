#pragma once
#include "base/JoinTable.h"
#include "base/WhenAll.h"
#include "framework/controllers/Controller.h"

namespace Features::Playfield {

template <class Table>
Task<> StartPart(Ref<ControllerBase> owner, JoinedEntry<Table> entry, typename Table::Entry::ArgsType args,
                 CancellationToken token) {
  Ref<typename Table::Entry> part;
  try {
    part = owner->Children().Create(entry, std::string(entry.Name()));
    co_await part->Initialize(std::move(args), token);
    if (!token.IsCancelled()) part->Execute(token).Forget();
  } catch (...) {
    if (!token.IsCancelled())
      owner->Logger().Error("Going on without " + std::string(entry.Name()), std::current_exception());
    if (part) part->Dispose();
  }
}

/// Makes the joined controllers as children of the owner, and ends when all are initialized and have begun to run.
template <class Table>
Task<> StartParts(Ref<ControllerBase> owner, Joined<Table> parts, typename Table::Entry::ArgsType args,
                  CancellationToken token) {
  std::vector<Task<>> starting;
  for (auto& entry : parts) starting.push_back(StartPart(owner, entry, args, token));
  co_await WhenAll(std::move(starting));
  token.ThrowIfCancelled();
}

}  // namespace Features::Playfield
