#include "base/Container.h"

#include "base/Errors.h"

/// "Shop <- ShopState <- MapState": what was asked for, by whom, for whom.
static std::string Path(std::string_view wanted, const InjectContext& context) {
  std::string path = DottedName(wanted);
  for (auto* asking = &context; asking; asking = asking->Outer) {
    if (!asking->Asker.empty()) path += " <- " + DottedName(asking->Asker);
  }
  return path;
}

Container::Container(Ref<Container> parent) : _parent(std::move(parent)) {
  if (!_parent) return;
  std::unordered_map<const Binding*, Ref<Binding>> copies;
  for (auto& binding : _parent->_bindings) {
    if (!binding->CopiedToSubs) continue;
    auto copy = std::make_shared<Binding>(*binding);
    copy->CopyOf = binding.get();
    copy->Contracts = 0;
    copy->Instance = nullptr;
    copies[binding.get()] = copy;
    _bindings.push_back(copy);
  }
  if (copies.empty()) return;
  for (auto& [type, contracts] : _parent->_contracts) {
    for (auto& contract : contracts) {
      if (auto copy = copies.find(contract.Of.get()); copy != copies.end()) Add(type, {copy->second, contract.Cast});
    }
  }
}

Container::~Container() {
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
  binding->Make = std::move(make);
  Add(type, {binding, [](void* p) { return p; }});
  _bindings.push_back(binding);
  return binding;
}

Ref<ContainerDetail::Binding> Container::AddInstance(const TypeKey* type, Ref<void> instance) {
  auto binding = AddBinding(type, nullptr, [instance](InjectContext&) { return instance; });
  binding->Single = true;
  return binding;
}

Container& Container::AddSub(const std::function<void(Container&)>& install) {
  Ref<Container> parent(Ref<Container>(), this);  // holds nothing: this one holds the sub-container
  auto& sub = _subs.emplace_back(std::make_shared<Container>(parent));
  auto& made = *sub;
  install(made);
  made.CreateEager();
  return made;
}

void Container::Unbind(const TypeKey* type) {
  auto found = _contracts.find(type);
  if (found == _contracts.end()) return;
  auto contracts = std::move(found->second);
  _contracts.erase(found);
  for (auto& contract : contracts) {
    if (--contract.Of->Contracts == 0) std::erase(_bindings, contract.Of);
  }
}

bool Container::Has(const TypeKey* type) const { return _contracts.contains(type) || (_parent && _parent->Has(type)); }

void Container::UnbindAll() {
  auto contracts = std::exchange(_contracts, {});
  auto bindings = std::exchange(_bindings, {});
}

void Container::CreateEager() {
  auto bindings = _bindings;  // a constructor may bind
  for (auto& binding : bindings) {
    if (!binding->Eager || binding->Instance) continue;
    InjectContext context{*this, {}};
    Get({binding, [](void* p) { return p; }}, context);
  }
}

Ref<void> Container::Get(const Contract& contract, InjectContext& context) {
  auto& known = *contract.Of;
  if (known.Instance) return Ref<void>(known.Instance, contract.Cast(known.Instance.get()));

  bool circular = known.InMaking;
  for (const InjectContext* c = &context; c && !circular; c = c->Outer) circular = c->Making == &known;
  if (circular) throw InvalidOperation("Circular dependency: " + Path(known.Concrete->Name, context));

  auto [binding, cast] = contract;  // making it may unbind it
  struct Mark {
    bool& InMaking;
    ~Mark() { InMaking = false; }
  } mark{binding->InMaking};
  binding->InMaking = binding->Single;
  InjectContext here{*this, context.Asker, context.Outer, binding.get(), context.Arguments, context.ArgumentTypes};
  auto made = binding->Make(here);
  if (!made) throw InvalidOperation("The binding's method made nothing: " + Path(binding->Concrete->Name, context));
  if (binding->Single) binding->Instance = made;
  auto* object = cast(made.get());
  return Ref<void>(std::move(made), object);
}

Ref<void> Container::Find(const TypeKey* type, const BindingId& id, InjectContext& context,
                          ContainerDetail::BindGeneric generic, bool optional) {
  if (auto found = _contracts.find(type); found != _contracts.end()) {
    const Contract* fits = nullptr;
    for (auto& contract : found->second | std::views::reverse) {
      auto& binding = *contract.Of;
      if (binding.ArgumentTypes != context.ArgumentTypes || binding.Id != id) continue;
      if (!binding.When) {
        if (!fits) fits = &contract;
      } else if (binding.When(context)) {
        fits = &contract;
        break;
      }
    }
    if (fits) return Get(*fits, context);
  }
  if (_parent) return _parent->Find(type, id, context, generic, optional);
  if (generic && !context.ArgumentTypes && id == BindingId()) {
    generic(*this);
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
  std::vector<Ref<void>> all;
  for (auto& candidate : candidates) all.push_back(candidate.In->Get(candidate.As, context));
  return all;
}

void Container::Collect(const TypeKey* type, const InjectContext& context, std::vector<Candidate>& all) {
  if (_parent) _parent->Collect(type, context, all);
  auto found = _contracts.find(type);
  if (found == _contracts.end()) return;
  for (auto& contract : found->second) {
    auto& binding = *contract.Of;
    if (binding.ArgumentTypes || (binding.When && !binding.When(context))) continue;
    auto original = std::ranges::find_if(all, [&](auto& other) { return other.As.Of.get() == binding.CopyOf; });
    if (original == all.end()) {
      all.push_back({this, contract});
    } else {
      *original = {this, contract};
    }
  }
}

Ref<Container> ContainerOf(const Weak<Object>& container, std::string_view wanted) {
  auto found = std::static_pointer_cast<Container>(container.lock());
  if (!found) throw ObjectDisposed("container of " + DottedName(wanted));
  return found;
}
