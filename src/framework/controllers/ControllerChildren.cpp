/*
 * Keeps the list of a controller's children and the ways to run one. A child is created, given its
 * parent's system and attached; then it is initialized and executed, and the chosen way decides
 * whether the caller waits for its work and whether it is stopped and disposed afterwards.
 * Attaching and removing are announced to the parent's ancestors.
 */
#include "framework/controllers/ControllerChildren.h"

#include "base/WhenAll.h"
#include "framework/controllers/ControllerBase.h"
#include "framework/controllers/RunController.h"

// ---- the list

Ref<ControllerBase> ControllerChildren::CreateChild(CreateFunc create, std::string key) {
  if (_isDisposed) throw InvalidOperation("Object has been already disposed");
  auto child = create();
  child->_key = std::move(key);
  // Kept so that Restore can make another child of the same kind.
  child->_createFunc = std::move(create);
  child->SetUp(_parent._system);
  Attach(child);
  return child;
}

Ref<ControllerBase> ControllerChildren::Restore(Ref<ControllerBase> child) {
  if (std::ranges::find(_controllers, child) == _controllers.end())
    throw InvalidOperation("Controller instance is absent");
  // The replacement is made and set up before the old child goes, so if that throws, the old one
  // keeps its place. The new one joins the end of the list in state None and still has to be
  // initialized.
  auto made = child->_createFunc();
  made->_key = child->_key;
  made->_createFunc = child->_createFunc;
  made->SetUp(_parent._system);
  Remove(*child);
  child->Dispose();
  Attach(made);
  return made;
}

void ControllerChildren::Attach(Ref<ControllerBase> child) {
  if (child->Parent()) return;
  _controllers.push_back(child);
  child->_parent = Self(&_parent);
  child->_createdInsideTree = true;
  // Bubbling starts above _parent: for a child of Map, GameRoot may hear of it, but Map itself
  // isn't told.
  _parent.BubbleEvent(ControllerChangedInHierarchyEvent(_parent, ControllerChangingType::Attach));
}

void ControllerChildren::Remove(ControllerBase& child) {
  auto found = std::ranges::find(_controllers, &child, &Ref<ControllerBase>::get);
  if (found == _controllers.end()) return;
  // The list may hold the last reference, and the child is still used below.
  auto keep = std::move(*found);
  _controllers.erase(found);
  child._parent.reset();
  child._createdInsideTree = false;
  _parent.BubbleEvent(ControllerChangedInHierarchyEvent(_parent, ControllerChangingType::Detach));
}

void ControllerChildren::Dispose() {
  while (!_controllers.empty()) {
    // Read afresh each round, because a disposed child removes itself from the list and may take
    // others along. The erase below covers one that was Disposed already. A child added meanwhile
    // is disposed too, as _isDisposed is set at the end.
    auto first = _controllers.front();
    if (first->CurrentState() != ControllerState::Disposed) first->Dispose();
    std::erase(_controllers, first);
  }
  _isDisposed = true;
}

Task<> ControllerChildren::Stop(bool isForced) const {
  std::vector<Task<>> stops;
  // A copy, since a stopping child may change the list. Children that were initialized but don't
  // run are left for the disposal.
  auto children = _controllers;
  for (auto& child : children) {
    if (child->CurrentState() == ControllerState::Running) stops.push_back(child->Stop(isForced));
  }
  return stops.empty() ? Task<>() : WhenAll(std::move(stops));
}

// ---- running a child

Task<Ref<ControllerBase>> ControllerChildren::RunChild(ControllerBase& parent, CreateFunc create,
                                                       InitializeFunc initialize, RunOptions options) {
  auto child = parent._children.CreateChild(std::move(create), "");
  child->_key = std::move(options.Key);  // the parent's ancestors heard of a child without key
  options.Token.ThrowIfCancelled();
  co_await initialize(*child, options.Token);
  options.Token.ThrowIfCancelled();
  // The initialization may have returned without reaching Initialized. If the parent was stopped
  // or disposed, that ends as a cancellation; otherwise Execute refuses the state.
  if (child->CurrentState() != ControllerState::Initialized) parent.GetCancellationToken().ThrowIfCancelled();
  co_await child->Execute(options.Token);
  co_return child;
}

Task<Ref<ControllerBase>> ControllerChildren::InitAndRunChild(ControllerBase& parent, CreateFunc create,
                                                              InitializeFunc initialize, CancellationToken token) {
  auto child = parent._children.CreateChild(std::move(create), "");
  token.ThrowIfCancelled();
  co_await initialize(*child, token);
  token.ThrowIfCancelled();
  // The caller gets the child while its work still goes on, and a failure of that work doesn't
  // come back through this task.
  child->Execute(token).Forget();
  co_return child;
}

Task<> ControllerChildren::RunChildToDispose(ControllerBase& parent, CreateFunc create, InitializeFunc initialize,
                                             RunOptions options) {
  // Read before options is moved into RunChild.
  const bool isForced = options.IsForced;
  // When this throws, the child isn't disposed here but stays with its parent.
  auto child = co_await RunChild(parent, std::move(create), std::move(initialize), std::move(options));
  std::exception_ptr failure;
  try {
    co_await TryStop(child, isForced);
  } catch (...) {
    // Held back until the child is disposed, then thrown on to the caller.
    failure = std::current_exception();
  }
  child->Dispose();
  if (failure) std::rethrow_exception(failure);
}

Task<Ref<ControllerBase>> ControllerChildren::RunAndDisposeChild(ControllerBase& parent, CreateFunc create,
                                                                 InitializeFunc initialize, RunOptions options) {
  // The key is given at creation, so the announcement already carries it. Unlike in
  // RunChildToDispose, the child is disposed even when its initialization or its work fails.
  auto child = parent._children.CreateChild(std::move(create), std::move(options.Key));
  std::exception_ptr failure;
  try {
    co_await initialize(*child, options.Token);
    co_await child->Execute(options.Token);
    co_await TryStop(child, options.IsForced);
  } catch (...) {
    failure = std::current_exception();
  }
  child->Dispose();
  if (failure) std::rethrow_exception(failure);
  // Already disposed, but the reference keeps it alive, so a result stored in it can still be
  // read.
  co_return child;
}
