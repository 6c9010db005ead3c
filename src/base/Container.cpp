/*
 * Stores bindings and makes objects from them on request. Each binding stands once in _bindings
 * and has one contract in _contracts for each type it is found under. Find chooses a single
 * contract through Fitting and KeepBest, and Get returns the object that stands or makes one;
 * FindAll and AskJoined gather many through Collect. The InjectContext handed along links each
 * request to the one that caused it, which serves conditions, error texts and the search for
 * circles. In debug builds the wiring checks read the same tables without making anything.
 */
#include "base/Container.h"

#include <map>
#include <set>

#include "base/Errors.h"

/// "Shop <- ShopState <- MapState": the type that was asked for, the class that asked, and the one that needed that.
static std::string Path(std::string_view wanted, const InjectContext& context) {
  std::string path = DottedName(wanted);
  for (auto* asking = &context; asking; asking = asking->Outer) {
    if (!asking->Asker.empty()) path += " <- " + DottedName(asking->Asker);
  }
  return path;
}

static std::string NoLifetime(const std::string& what) {
  return "Neither Single() nor Transient() is said in the binding of " + what;
}

// Copies the parent's marked bindings in two passes: first the bindings, then their contracts. The
// map from original to copy keeps a binding with several types one binding here as well, so its
// types still share one object.
Container::Container(Ref<Container> parent) : _parent(std::move(parent)) {
  if (!_parent) return;
  std::unordered_map<const Binding*, Ref<Binding>> copies;
  for (auto& binding : _parent->_bindings) {
    if (!binding->CopiedToSubs) continue;
    auto copy = std::make_shared<Binding>(*binding);
    // Lets Collect recognise the original and put the copy in its place.
    copy->CopyOf = binding.get();
    // Add counts the contracts anew below; the copied number would keep Unbind from ever reaching
    // zero.
    copy->Contracts = 0;
    copy->Instance = nullptr;
    copies[binding.get()] = copy;
    _bindings.push_back(copy);
  }
  if (copies.empty()) return;
  for (auto& [type, contracts] : _parent->_contracts) {
    for (auto& contract : contracts) {
      if (auto copy = copies.find(contract.Of.get()); copy != copies.end()) {
        Add(type, {copy->second, contract.Cast, contract.Place, contract.Row});
      }
    }
  }
}

Container::~Container() {
  // Objects are let go in reverse binding order, while the tables and the parent still stand.
  for (auto& binding : _bindings | std::views::reverse) binding->Instance = nullptr;
}

void Container::Add(const TypeKey* type, Contract contract) {
  ++contract.Of->Contracts;
  _contracts[type].push_back(std::move(contract));
}

Ref<ContainerDetail::Binding> Container::AddBinding(const TypeKey* type, const TypeKey* arguments,
                                                    ContainerDetail::Method make) {
  auto binding = std::make_shared<Binding>();
  binding->Concrete = type;
  binding->ArgumentTypes = arguments;
  // An object made with arguments fits only those arguments, so such a binding is transient from
  // the start and needs no stated lifetime.
  binding->Transient = arguments != nullptr;
  binding->Make = std::move(make);
  Add(type, {binding, [](void* p) { return p; }});
  _bindings.push_back(binding);
  return binding;
}

Ref<ContainerDetail::Binding> Container::AddClass(const TypeKey* type, const TypeKey* arguments,
                                                  Ref<void> (*make)(InjectContext&)) {
  auto binding = AddBinding(type, arguments, make);
  binding->ByConstructor = true;
  return binding;
}

Ref<ContainerDetail::Binding> Container::AddInstance(const TypeKey* type, Ref<void> instance) {
  // The object sits in the method, not yet in Instance; the first Get puts it there.
  auto binding = AddBinding(type, nullptr, [instance](InjectContext&) { return instance; });
  binding->Single = true;
  return binding;
}

void Container::Unbind(const TypeKey* type) {
  auto found = _contracts.find(type);
  if (found == _contracts.end()) return;
  // Taken out first: the local list keeps the bindings alive until the tables are in order, so a
  // destructor that runs at the end finds a consistent container.
  auto contracts = std::move(found->second);
  _contracts.erase(found);
  for (auto& contract : contracts) {
    if (--contract.Of->Contracts == 0) std::erase(_bindings, contract.Of);
  }
}

bool Container::Has(const TypeKey* type) const { return _contracts.contains(type) || (_parent && _parent->Has(type)); }

void Container::UnbindAll() {
  // Both tables are empty before the first object ends, so destructors that ask this container
  // find nothing half removed.
  auto contracts = std::exchange(_contracts, {});
  auto bindings = std::exchange(_bindings, {});
}

void Container::CreateEager() {
  auto bindings = _bindings;  // a constructor may bind
  for (auto& binding : bindings) {
    // An earlier single may have asked for this one and so made it already.
    if (!binding->Eager || binding->Instance) continue;
    InjectContext context{*this, {}};
    Get({binding, [](void* p) { return p; }}, context);
  }
}

Ref<void> Container::Get(const Contract& contract, InjectContext& context) {
  auto& known = *contract.Of;
  // The result shares ownership of the whole object but points to the part that the contract's
  // type names.
  if (known.Instance) return Ref<void>(known.Instance, contract.Cast(known.Instance.get()));

  if (!known.Single && !known.Transient) throw InvalidOperation(NoLifetime(Path(known.Concrete->Name, context)));

  // The flag finds a single even when its constructor asks through a factory, whose context starts
  // a new chain. Transients carry no flag and are found by following Making outwards.
  bool circular = known.InMaking;
  for (const InjectContext* c = &context; c && !circular; c = c->Outer) circular = c->Making == &known;
  if (circular) throw InvalidOperation("Circular dependency: " + Path(known.Concrete->Name, context));

  auto binding = contract.Of;  // making it may unbind it
  auto cast = contract.Cast;
  // Clears the flag also when the method throws, so that a later request may try again. It is
  // declared after the local binding and thus ends before it.
  struct Mark {
    bool& InMaking;
    ~Mark() { InMaking = false; }
  } mark{binding->InMaking};
  binding->InMaking = binding->Single;
  // The context names this container, not the one that was asked: a parent's binding gets its
  // dependencies from the parent, even when a sub-container wanted the object.
  InjectContext here{*this, context.Asker, context.Outer, binding.get(), context.Arguments, context.ArgumentTypes};
  auto made = binding->Make(here);
  if (!made) throw InvalidOperation("The binding's method made nothing: " + Path(binding->Concrete->Name, context));
  if (binding->Single) binding->Instance = made;
  auto* object = cast(made.get());
  return Ref<void>(std::move(made), object);
}

/// Real bindings go before fallbacks; among equals, those with a condition go first.
void Container::KeepBest(std::vector<Candidate>& candidates) {
  if (candidates.size() < 2) return;
  // Real with a condition is 3, real without 2, fallback with a condition 1, plain fallback 0.
  auto rank = [](const Candidate& candidate) { return 2 * !candidate.As.Of->Fallback + bool(candidate.As.Of->When); };
  int best = std::ranges::max(candidates | std::views::transform(rank));
  std::erase_if(candidates, [&](auto& candidate) { return rank(candidate) < best; });
  auto* first = candidates[0].As.Of.get();
  auto isTheSame = [&](auto& candidate) { return candidate.As.Of->Concrete == first->Concrete; };
  // Two installers may bind the same fallback class; one is kept. Equal real bindings all stay,
  // and the callers report them as ambiguous.
  if (first->Fallback && std::ranges::all_of(candidates, isTheSame)) candidates.resize(1);
}

std::string Container::NamesOf(const std::vector<Candidate>& candidates) {
  std::string names;
  for (auto& candidate : candidates) names += (names.empty() ? "" : ", ") + DottedName(candidate.As.Of->Concrete->Name);
  return names;
}

/// The best bindings of the nearest container that has a real one.
std::vector<Container::Candidate> Container::Fitting(const TypeKey* type, const BindingId& id,
                                                     const InjectContext& context) {
  std::vector<Candidate> fitting;
  bool hasReal = false;
  // A fallback doesn't stop the walk: with a fallback here and a real binding in the parent, both
  // are collected and KeepBest leaves the parent's.
  for (auto* in = this; in && !hasReal; in = in->_parent.get()) {
    auto found = in->_contracts.find(type);
    if (found == in->_contracts.end()) continue;
    for (auto& contract : std::vector(found->second)) {  // a condition may bind
      auto& binding = *contract.Of;
      // Types are compared by the address of their key. A binding made with arguments answers only
      // a request with the same argument types, and a plain one only a request without any.
      if (binding.ArgumentTypes != context.ArgumentTypes || binding.Id != id) continue;
      if (binding.When && !binding.When(context)) continue;
      fitting.push_back({in, contract});
      hasReal |= !binding.Fallback;
    }
  }
  KeepBest(fitting);
  return fitting;
}

Ref<void> Container::Find(const TypeKey* type, const BindingId& id, InjectContext& context,
                          ContainerDetail::BindGeneric generic, bool optional) {
  auto fitting = Fitting(type, id, context);
  // Made by the container in which it was found, so a parent's single is stored there and shared
  // by its sub-containers.
  if (fitting.size() == 1) return fitting[0].In->Get(fitting[0].As, context);
  // Ambiguity is an error even for an optional request; only the lack of a binding yields none.
  if (!fitting.empty()) throw InvalidOperation(NamesOf(fitting) + " are all bound to " + Path(type->Name, context));
  if (generic && !context.ArgumentTypes && id == BindingId()) {
    // Bound in the outermost container so that all sub-containers share the one object. The second
    // search passes no generic, so it can't come here again.
    auto* outermost = this;
    while (outermost->_parent) outermost = outermost->_parent.get();
    generic(*outermost);
    return Find(type, id, context, nullptr, optional);
  }
  if (optional) return nullptr;
  std::string what = "Nothing is bound to ";
  if (id != BindingId()) what += "'" + std::string(id.Text) + "' of ";
  what += Path(type->Name, context);
  if (context.ArgumentTypes) what += ", made with " + DottedName(context.ArgumentTypes->Name);
  throw InvalidOperation(what);
}

std::vector<Ref<void>> Container::FindAll(const TypeKey* type, InjectContext& context) {
  std::vector<Candidate> candidates;
  Collect(type, context, candidates);
  // Fallbacks count only if there is nothing else. Real bindings all stay, with or without a
  // condition, and identifiers play no part. An empty list also takes this branch and stays empty.
  if (std::ranges::all_of(candidates, [](auto& candidate) { return candidate.As.Of->Fallback; })) {
    KeepBest(candidates);
  } else {
    std::erase_if(candidates, [](auto& candidate) { return candidate.As.Of->Fallback; });
  }
  std::vector<Ref<void>> all;
  for (auto& candidate : candidates) all.push_back(candidate.In->Get(candidate.As, context));
  return all;
}

void Container::Collect(const TypeKey* type, const InjectContext& context, std::vector<Candidate>& all) {
  // The parent goes first, which puts its entries ahead of those bound here.
  if (_parent) _parent->Collect(type, context, all);
  auto found = _contracts.find(type);
  if (found == _contracts.end()) return;
  for (auto& contract : found->second) {
    auto& binding = *contract.Of;
    if (binding.ArgumentTypes || (binding.When && !binding.When(context))) continue;
    // A copy takes over its original's position, so the entry appears once, in the old order, and
    // is made by the sub-container.
    auto original = std::ranges::find_if(all, [&](auto& other) { return other.As.Of.get() == binding.CopyOf; });
    if (original == all.end()) {
      all.push_back({this, contract});
    } else {
      *original = {this, contract};
    }
  }
}

std::vector<ContainerDetail::JoinedBinding> Container::AskJoined(const TypeKey* table, InjectContext& context) {
  std::vector<Candidate> candidates;
  context.In.Collect(table, context, candidates);
  // The map sorts by place; within one place the order of Collect remains.
  std::map<int, std::vector<Candidate>> places;
  for (auto& candidate : candidates) places[candidate.As.Place].push_back(candidate);

  std::vector<ContainerDetail::JoinedBinding> joined;
  for (auto& [place, entries] : places) {
    // A named row must come down to one entry, while a ranked list may hold several of equal rank.
    if (auto row = entries[0].As.Row; !row.empty()) {
      KeepBest(entries);
      if (entries.size() > 1) {
        throw InvalidOperation(NamesOf(entries) + " are all bound to the row '" + std::string(row) + "' of " +
                               Path(table->Name, context));
      }
    }
    for (auto& [in, contract] : entries) {
      // Held weakly: a single entry may hold the object that holds the table.
      auto create = [table, in = in->weak_from_this(), of = Weak<Binding>(contract.Of), cast = contract.Cast] {
        // Runs at each Create, not when the table is put together: a single comes back the same, a
        // transient is new each time.
        auto container = ContainerOf(in, table->Name);
        auto binding = of.lock();
        // The binding may have been unbound since the table was made.
        if (!binding) throw ObjectDisposed("entry of " + DottedName(table->Name));
        InjectContext context{*container, table->Name};
        return container->Get({binding, cast}, context);
      };
      joined.push_back({place, create});
    }
  }
  return joined;
}

#ifndef NDEBUG
std::vector<std::string> Container::WiringFaults() const {
  // Sorts the messages and drops repeated ones, as when one class is bound twice and lacks the
  // same thing.
  std::set<std::string> faults;
  for (auto& binding : _bindings) {
    if (!binding->Single && !binding->Transient) faults.insert(NoLifetime(DottedName(binding->Concrete->Name)));
    if (!binding->ByConstructor) continue;
    for (auto& fault : WiringFaultsOf(binding->Concrete)) faults.insert(fault);
  }
  for (auto& [table, contracts] : _contracts) {
    std::map<std::string_view, std::vector<Candidate>> rows;
    for (auto& contract : contracts) {
      // Entries with a condition are left out, because whether they clash is known only at a
      // request. KeepBest and NamesOf don't use the container, so null will do.
      if (!contract.Row.empty() && !contract.Of->When) rows[contract.Row].push_back({nullptr, contract});
    }
    for (auto& [row, entries] : rows) {
      KeepBest(entries);
      if (entries.size() == 1) continue;
      faults.insert(NamesOf(entries) + " are all bound to the row '" + std::string(row) + "' of " +
                    DottedName(table->Name));
    }
  }
  return {faults.begin(), faults.end()};
}

std::vector<std::string> Container::WiringFaultsOf(const TypeKey* owner) const {
  std::vector<std::string> faults;
  for (auto* need = Need::First(); need; need = need->Next) {
    if (need->Owner != owner) continue;
    // An optional need counts as met from the start, but two certain bindings for it are still a
    // fault.
    bool isMet = need->Wants == Need::Kind::Optional;
    std::vector<Candidate> certain;  // conditions are not tested: they may make things
    // Goes outwards until a container has a binding without a condition. A conditional match or a
    // promise meets the need but doesn't end the walk.
    for (auto* in = this; in && certain.empty(); in = in->_parent.get()) {
      isMet |= std::ranges::count(in->_promised, need->Type) > 0;
      auto found = in->_contracts.find(need->Type);
      if (found == in->_contracts.end()) continue;
      for (auto& contract : found->second) {
        if (contract.Of->ArgumentTypes != need->ArgumentTypes || contract.Of->Id != need->Id) continue;
        isMet = true;
        if (!contract.Of->When) certain.push_back({nullptr, contract});
      }
    }
    KeepBest(certain);
    if (isMet && certain.size() < 2) continue;
    std::string what = need->Id == BindingId() ? "" : "'" + std::string(need->Id.Text) + "' of ";
    what += DottedName(need->Type->Name) + " <- " + DottedName(owner->Name);
    faults.push_back(isMet ? NamesOf(certain) + " are all bound to " + what : "Nothing is bound to " + what);
  }
  return faults;
}
#endif

Ref<Container> ContainerOf(const Weak<Object>& container, std::string_view wanted) {
  // The cast is unchecked: the weak reference must come from a Container. Factories hold it
  // weakly, so they don't prolong the container's life and get an error once it has ended.
  auto found = std::static_pointer_cast<Container>(container.lock());
  if (!found) throw ObjectDisposed("container of " + DottedName(wanted));
  return found;
}
