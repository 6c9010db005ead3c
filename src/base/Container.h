#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "base/Need.h"
#include "base/Object.h"

class Container;
template <class T>
struct Many;
template <class Table>
struct Joined;
template <class Table>
struct JoinPlace;

namespace ContainerDetail {
struct Binding;
}

/// The container and the class that ask. The methods and conditions of bindings see it.
struct InjectContext {
  Container& In;
  std::string_view Asker;  ///< full name of the class that waits for it; empty outside of constructors
  const InjectContext* Outer = nullptr;
  const ContainerDetail::Binding* Making = nullptr;  // whose object is being made
  void* Arguments = nullptr;                         // a factory's, as a tuple
  const TypeKey* ArgumentTypes = nullptr;            // of that tuple; none without arguments

  /// For a binding's method: asks on behalf of the object that it makes.
  template <class T>
  Ref<T> Resolve(const BindingId& id = {}) const;
};

namespace ContainerDetail {
using Method = std::function<Ref<void>(InjectContext&)>;
struct Binding {
  const TypeKey* Concrete = nullptr;
  const TypeKey* ArgumentTypes = nullptr;
  const Binding* CopyOf = nullptr;  // in the parent container
  int Contracts = 0;
  BindingId Id;
  bool Single = false;
  bool Transient = false;
  bool Fallback = false;
  bool ByConstructor = false;
  bool Eager = false;
  bool CopiedToSubs = false;
  bool InMaking = false;  // a single's
  Method Make;
  std::function<bool(const InjectContext&)> When;
  Ref<void> Instance;
};
/// A binding under one of its types.
struct Contract {
  Ref<Binding> Of;
  void* (*Cast)(void*);
  int Place = 0;              // in a join table: the row, or the rank
  std::string_view Row = {};  // empty in a ranked list
};
/// An entry of a join table, whatever its class.
struct JoinedBinding {
  int Place;
  std::function<Ref<void>()> Create;
};
using BindGeneric = void (*)(Container&);
template <class T, class... A>
[[gnu::cold]] Ref<void> New(InjectContext& outer);
template <class T>
consteval BindGeneric GenericOf();
}  // namespace ContainerDetail

/// Makes the program's objects and gives each what its one constructor asks for: Ref, Factory, Lazy, Many, Named,
/// Optional and Joined, or a struct of them whose name ends in "Needs". Only installers see it. Main thread only.
///
/// A base class takes its own dependencies in a public `void InjectBase(...)`, which is called after the constructor.
///
/// Every binding says how long its object lives: Single, Eager or Transient. Controllers, objects that stand already
/// and what is made with a factory's arguments need not. Asking for one object where two bindings fit is an error.
///
/// A class template may do without bindings: where it names `using BoundTo = SomeClass<T>;`, the outermost container
/// makes one SomeClass for each T when first asked.
class Container : public Object {
  using Binding = ContainerDetail::Binding;
  using Contract = ContainerDetail::Contract;

 public:
  /// What a sub-container doesn't bind itself it finds in its parent.
  explicit Container(Ref<Container> parent = nullptr);
  ~Container() override;

  template <class T>
  class Binder {
   public:
    Binder(Container& container, Ref<Binding> binding) : _container(container), _binding(std::move(binding)) {
      if constexpr (requires { T::kIsTransient; }) Transient();
    }
    /// Also found under these types; it is the same object under all of them.
    template <class... I>
    Binder& As() {
      (_container.Add(&KeyOf<I>, {_binding, [](void* p) -> void* { return static_cast<I*>(static_cast<T*>(p)); }}),
       ...);
      return *this;
    }
    /// An entry of a join table (base/JoinTable.h): under the name of its row, or with its rank in a list.
    template <class Table>
    Binder& Joins(JoinPlace<Table> place = {}) {
      auto cast = [](void* p) -> void* { return static_cast<typename Table::Entry*>(static_cast<T*>(p)); };
      return _container.Add(&KeyOf<Table>, {_binding, cast, place.Place, place.Row}), *this;
    }
    /// Made once, when first asked for.
    Binder& Single() { return _binding->Single = true, *this; }
    /// A single that is made as soon as the container stands.
    Binder& Eager() { return _binding->Single = _binding->Eager = true, *this; }
    /// Made anew at each request.
    Binder& Transient() { return _binding->Transient = true, *this; }
    /// Stands in while nothing else is bound to the type or row. Binding the same fallback again does no harm.
    Binder& Fallback() { return _binding->Fallback = true, *this; }
    Binder& Id(const BindingId& id) { return _binding->Id = id, *this; }
    /// Tested at each request. A binding whose condition holds goes before one without a condition.
    Binder& When(std::function<bool(const InjectContext&)> condition) {
      return _binding->When = std::move(condition), *this;
    }
    /// Sub-containers made from now on have this binding as their own, with objects of their own.
    Binder& CopyToSubs() { return _binding->CopiedToSubs = true, *this; }

   private:
    Container& _container;
    Ref<Binding> _binding;
  };

  /// Made by its constructor, which takes the arguments of Factory<T, Arguments...> first.
  template <class T, class... Arguments>
  [[gnu::cold]] Binder<T> Bind() {
    return {*this, AddClass(&KeyOf<T>, KeyOfArguments<Arguments...>(), &ContainerDetail::New<T, Arguments...>)};
  }
  /// Made by a method that sees the class that asks.
  template <class T, class... Arguments>
  [[gnu::cold]] Binder<T> Bind(std::type_identity_t<std::function<Ref<T>(InjectContext&, Arguments...)>> make) {
    if constexpr (sizeof...(Arguments) == 0) {
      return {*this, AddBinding(&KeyOf<T>, nullptr, std::move(make))};
    } else {
      return {*this, AddBinding(&KeyOf<T>, KeyOfArguments<Arguments...>(), [make](InjectContext& context) -> Ref<void> {
                auto& given = *static_cast<std::tuple<Arguments...>*>(context.Arguments);
                return std::apply([&](auto&... a) { return make(context, std::move(a)...); }, given);
              })};
    }
  }
  /// An object that stands already.
  template <class T>
  [[gnu::cold]] Binder<T> Bind(Ref<T> instance) {
    return {*this, AddInstance(&KeyOf<T>, std::move(instance))};
  }
  /// Tells the wiring check that these types are bound later, such as in the container of a level or of a world.
  template <class... T>
  void Promise() {
    (_promised.push_back(&KeyOf<T>), ...);
  }
  /// What is made from now on no longer finds the type here; an object that is held stays.
  template <class I>
  void Unbind() {
    Unbind(&KeyOf<I>);
  }
  void UnbindAll();

  /// Whether something is bound to the type, here or in a parent.
  template <class T>
  bool Has() const {
    return Has(&KeyOf<T>);
  }
  template <class T>
  Ref<T> Resolve(const BindingId& id = {}) {
    InjectContext context{*this, {}};
    return Ask<T>(context, id);
  }
  /// None when nothing is bound.
  template <class T>
  Ref<T> TryResolve(const BindingId& id = {}) {
    InjectContext context{*this, {}};
    return AskIfBound<T>(context, id);
  }
  /// Everything bound to the type, in binding order, the parent's first.
  template <class T>
  Many<T> ResolveAll() {
    InjectContext context{*this, {}};
    return AskAll<T>(context);
  }
  /// A new T for a class that is not bound: only this call makes it.
  template <class T>
  [[gnu::cold]] Ref<T> Make() {
    InjectContext context{*this, {}};
    return Cast<T>(ContainerDetail::New<T>(context));
  }
  /// Gives an object that stands already, like a component of a scene, what its operation asks for.
  template <class T, class O, class... P>
  void Inject(T& target, void (O::*operation)(P...));
  /// Anything that a constructor could take, such as a Joined or a struct of needs.
  template <class T>
  T Supply();
  /// Makes the eager singles that do not stand yet, in binding order. For the end of an installation.
  void CreateEager();

#ifndef NDEBUG
  /// What would fail later, found without making anything: a binding without a lifetime, a row bound twice, a need of
  /// a bound class that no binding or more than one meets. A binding's method can't be looked into.
  std::vector<std::string> WiringFaults() const;
  /// The same of the needs of one class, which need not be bound.
  std::vector<std::string> WiringFaultsOf(const TypeKey* owner) const;
#endif

  /// Resolves the types that constructors take.
  template <class T>
  [[gnu::cold]] static Ref<T> Ask(InjectContext& context, const BindingId& id = {}) {
    return Cast<T>(context.In.Find(&KeyOf<T>, id, context, ContainerDetail::GenericOf<T>(), false));
  }
  template <class T>
  [[gnu::cold]] static Ref<T> AskIfBound(InjectContext& context, const BindingId& id = {}) {
    return Cast<T>(context.In.Find(&KeyOf<T>, id, context, nullptr, true));
  }
  static std::vector<ContainerDetail::JoinedBinding> AskJoined(const TypeKey* table, InjectContext& context);
  template <class T>
  [[gnu::cold]] static Many<T> AskAll(InjectContext& context) {
    Many<T> all;
    for (auto& found : context.In.FindAll(&KeyOf<T>, context)) all.push_back(Cast<T>(std::move(found)));
    return all;
  }
  template <class... A>
  static constexpr const TypeKey* KeyOfArguments() {
    return sizeof...(A) == 0 ? nullptr : &KeyOf<std::tuple<A...>>;
  }

 private:
  template <class T>
  static Ref<T> Cast(Ref<void>&& found) {
    auto* object = static_cast<T*>(found.get());
    return Ref<T>(std::move(found), object);
  }
  Ref<Binding> AddBinding(const TypeKey* type, const TypeKey* arguments, ContainerDetail::Method make);
  Ref<Binding> AddClass(const TypeKey* type, const TypeKey* arguments, Ref<void> (*make)(InjectContext&));
  Ref<Binding> AddInstance(const TypeKey* type, Ref<void> instance);
  void Add(const TypeKey* type, Contract contract);
  void Unbind(const TypeKey* type);
  bool Has(const TypeKey* type) const;
  Ref<void> Find(const TypeKey* type, const BindingId& id, InjectContext& context, ContainerDetail::BindGeneric generic,
                 bool optional);
  Ref<void> Get(const Contract& contract, InjectContext& context);
  struct Candidate {
    Container* In;
    Contract As;
  };
  std::vector<Candidate> Fitting(const TypeKey* type, const BindingId& id, const InjectContext& context);
  static void KeepBest(std::vector<Candidate>& candidates);
  static std::string NamesOf(const std::vector<Candidate>& candidates);
  std::vector<Ref<void>> FindAll(const TypeKey* type, InjectContext& context);
  void Collect(const TypeKey* type, const InjectContext& context, std::vector<Candidate>& all);

  std::unordered_map<const TypeKey*, std::vector<Contract>> _contracts;
  std::vector<Ref<Binding>> _bindings;
  std::vector<const TypeKey*> _promised;
  Ref<Container> _parent;
};

/// The container that a factory came from, or an error that names what it should make.
Ref<Container> ContainerOf(const Weak<Object>& container, std::string_view wanted);

/// Asks its container for a T at each call: a new one, injected anew, unless T is bound as a single.
template <class T, class... Arguments>
class Factory {
 public:
  Factory() = default;
  explicit Factory(Weak<Object> container) : _container(std::move(container)) {}
  Ref<T> Create(Arguments... arguments) const {
    auto container = ContainerOf(_container, TypeName<T>);
    std::tuple<Arguments...> given(std::move(arguments)...);
    InjectContext context{*container, {}, nullptr, nullptr, &given, Container::KeyOfArguments<Arguments...>()};
    return Container::Ask<T>(context);
  }

 private:
  Weak<Object> _container;
};

/// Found on first use, so two services may need each other.
template <class T>
class Lazy {
 public:
  Lazy() = default;
  explicit Lazy(Weak<Object> container) : _container(std::move(container)) {}
  Ref<T> Get() const {
    auto found = _found.lock();
    if (!found) {
      found = ContainerOf(_container, TypeName<T>)->template Resolve<T>();
      _found = found;
      if (found.use_count() == 1) _own = found;  // a transient; a single is held by its container
    }
    return found;
  }
  Ref<T> operator->() const { return Get(); }

 private:
  Weak<Object> _container;
  mutable Weak<T> _found;  // weak, or two singles that need each other would never end
  mutable Ref<T> _own;
};

/// Everything bound to T, in binding order.
template <class T>
struct Many : std::vector<Ref<T>> {};

/// The T bound under this identifier.
template <class T, BindingId Id>
struct Named : Ref<T> {};

/// The T of a feature that the game can do without: none while nothing is bound.
template <class T>
struct Optional : Ref<T> {};
/// The same of a controller: `if (_use.Gate) co_await Children().Run(*_use.Gate);`
template <class T>
struct Optional<Factory<T>> : std::optional<Factory<T>> {};

namespace ContainerDetail {
template <class T>
inline constexpr bool IsFromTemplate = false;
template <template <class...> class F, class... A>
inline constexpr bool IsFromTemplate<F<A...>> = true;

template <class T>
consteval bool BindsItself() {
  if constexpr (IsFromTemplate<T>) return requires { typename T::BoundTo; };
  return false;
}

/// Exists for each dependency that the compiler has seen a class take, and enters the list of needs before main. Only
/// the check of the wiring reads that list, so the players' program starts without it.
template <class Owner, class T, Need::Kind Kind, BindingId Id = BindingId(), class... A>
#ifdef NDEBUG
inline constexpr bool kNeed = true;
#else
inline const Need kNeed(&KeyOf<Owner>, &KeyOf<T>, BindsItself<T>() ? Need::Kind::Optional : Kind, Id,
                        Container::KeyOfArguments<A...>());
#endif

/// A struct of dependencies, known by its name.
template <class T>
concept NeedsStruct = TypeName<T>.ends_with("Needs") && std::is_aggregate_v<T>;

struct AnyMember {
  template <class T>
  operator T() const;
};
template <class T, class... Members>
consteval size_t CountMembers() {
  if constexpr (requires { T{Members()..., AnyMember()}; }) {
    return CountMembers<T, Members..., AnyMember>();
  } else {
    return sizeof...(Members);
  }
}

/// Turns into whatever the Owner's constructor asks for.
template <class Owner>
struct Dependency {
  InjectContext& Context;
  template <class T>
  operator Ref<T>() const {
    (void)kNeed<Owner, T, Need::Kind::One>;
    return Container::Ask<T>(Context);
  }
  template <class T, class... A>
  operator Factory<T, A...>() const {
    (void)kNeed<Owner, T, Need::Kind::One, BindingId{}, A...>;
    return Factory<T, A...>(Context.In.weak_from_this());
  }
  template <class T>
  operator Lazy<T>() const {
    (void)kNeed<Owner, T, Need::Kind::One>;
    return Lazy<T>(Context.In.weak_from_this());
  }
  template <class T>
  operator Many<T>() const {
    return Container::AskAll<T>(Context);
  }
  template <class T, BindingId Id>
  operator Named<T, Id>() const {
    (void)kNeed<Owner, T, Need::Kind::One, Id>;
    return {Container::Ask<T>(Context, Id)};
  }
  template <class T>
  operator Optional<T>() const {
    return IfBound(static_cast<T*>(nullptr));
  }
  template <class Table>
  operator Joined<Table>() const {
    return Joined<Table>::From(Context);
  }
  template <NeedsStruct T>
  operator T() const {
    return [this]<size_t... I>(std::index_sequence<I...>) {
      return T{(void(I), *this)...};
    }(std::make_index_sequence<CountMembers<T>()>());
  }
  /// The container itself, for classes that make views: the views ask it for what they need.
  operator Weak<Container>() const { return std::static_pointer_cast<Container>(Context.In.weak_from_this().lock()); }

 private:
  template <class T>
  Optional<T> IfBound(T*) const {
    (void)kNeed<Owner, T, Need::Kind::Optional>;
    return {Container::AskIfBound<T>(Context)};
  }
  template <class T>
  Optional<Factory<T>> IfBound(Factory<T>*) const {
    (void)kNeed<Owner, T, Need::Kind::Optional>;
    if (!Context.In.Has<T>()) return {};
    return {Factory<T>(Context.In.weak_from_this())};
  }
};
template <class Owner, size_t>
using DependencyAt = Dependency<Owner>;

template <class T, class... A, size_t... I>
constexpr bool Takes(std::index_sequence<I...>) {
  return requires(A&&... a, DependencyAt<T, I>... d) { ::new T(static_cast<A&&>(a)..., d...); };
}
template <class T, size_t N, class... A>
constexpr size_t CountDependencies() {
  static_assert(N < 40, "the constructor must take the factory's arguments, then dependencies or its Needs");
  if constexpr (Takes<T, A...>(std::make_index_sequence<N>())) {
    static_assert(!Takes<T, A...>(std::make_index_sequence<N + 1>()), "one constructor, without default arguments");
    return N;
  } else {
    return CountDependencies<T, N + 1, A...>();
  }
}

template <class T, class O, class... P>
void CallWithDependencies(T& target, void (O::*operation)(P...), InjectContext& context) {
  (target.*operation)([&]() -> std::decay_t<P> { return Dependency<T>{context}; }()...);
}

template <class T, class... A>
Ref<void> New(InjectContext& outer) {
  InjectContext context{outer.In, TypeName<T>, &outer, outer.Making};
  [[maybe_unused]] auto* given = static_cast<std::tuple<A...>*>(outer.Arguments);
  auto object = [&]<size_t... J, size_t... I>(std::index_sequence<J...>, std::index_sequence<I...>) -> Ref<void> {
    if constexpr (std::is_base_of_v<Object, T>) {
      // As an Object: one kind of control block to compile for all classes.
      auto* made = new T(std::move(std::get<J>(*given))..., DependencyAt<T, I>{context}...);
      return Ref<void>(Ref<Object>(made), made);
    } else {
      return std::make_shared<T>(std::move(std::get<J>(*given))..., DependencyAt<T, I>{context}...);
    }
  }(std::index_sequence_for<A...>(), std::make_index_sequence<CountDependencies<T, 0, A...>()>());
  if constexpr (requires { &T::InjectBase; }) {
    CallWithDependencies(*static_cast<T*>(object.get()), &T::InjectBase, context);
  }
  return object;
}

template <class T>
consteval BindGeneric GenericOf() {
  if constexpr (IsFromTemplate<T>) {
    static_assert(sizeof(T), "include the template's header where its receiver is bound");
    if constexpr (requires { typename T::BoundTo; }) {
      return [](Container& container) {
        if constexpr (std::is_same_v<typename T::BoundTo, T>) {
          container.Bind<T>().Single();
        } else {
          container.Bind<typename T::BoundTo>().template As<T>().Single();
        }
      };
    }
  }
  return nullptr;
}
}  // namespace ContainerDetail

template <class T>
Ref<T> InjectContext::Resolve(const BindingId& id) const {
  InjectContext context{In, Making->Concrete->Name, this, Making};
  return Container::Ask<T>(context, id);
}

template <class T, class O, class... P>
void Container::Inject(T& target, void (O::*operation)(P...)) {
  InjectContext context{*this, TypeName<T>};
  ContainerDetail::CallWithDependencies(target, operation, context);
}

template <class T>
T Container::Supply() {
  InjectContext context{*this, {}};
  return ContainerDetail::Dependency<T>{context};
}
