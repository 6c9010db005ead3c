/*
 * Exercises a dependency container through small service types that take what they need as
 * constructor parameters, in a struct of needs or through an injected method. The fixture binds a
 * shop, a farm, a sale, a notebook and their users; most cases resolve from it, add or remove
 * bindings, then compare object identities, prices or failure texts. Price tells which binding
 * served a request: 3 means Shop, 1 means Sale. Later lines in a case often rely on bindings
 * changed earlier in it, so their order matters.
 */
#include "base/Container.h"

#include <doctest/doctest.h>

#include "base/Errors.h"

namespace {
struct INotebook {
  virtual ~INotebook() = default;
  std::string Name;
};
struct Logger : Object, INotebook {};
struct IInitializable {
  virtual ~IInitializable() = default;
};
struct IShop {
  virtual ~IShop() = default;
  virtual int Price() = 0;
};
struct Shop : Object, IShop, IInitializable {
  explicit Shop(Ref<INotebook> log) : Log(log) {}
  int Price() override { return 3; }
  Ref<INotebook> Log;
};
struct Farm : Object, IInitializable {};
struct Sale : Object, IShop {
  int Price() override { return 1; }
};
struct Popup : Object {
  explicit Popup(const Ref<IShop>& shop) : Shop(shop) {}
  Ref<IShop> Shop;
};
struct Screen : Object {
  Screen(Factory<Popup> popups, Many<IInitializable> all, Named<IShop, "sale"> sale)
      : Popups(popups), All(all), Sale(sale) {}
  Factory<Popup> Popups;
  Many<IInitializable> All;
  Ref<IShop> Sale;
};
// Http and Analytics need each other. Http holds its side as Lazy, so it can be constructed before
// Analytics exists; Analytics then takes the finished Http directly.
struct Analytics;
struct Http : Object {
  explicit Http(Lazy<Analytics> analytics) : Reports(analytics) {}
  Lazy<Analytics> Reports;
};
struct Analytics : Object {
  explicit Analytics(Ref<Http> http) : Calls(http) {}
  Ref<Http> Calls;
};

// A cycle with plain references on both sides: neither constructor can run first, so resolving
// either one has to fail.
struct Hen;
struct Egg : Object {
  explicit Egg(Ref<Hen>) {}
};
struct Hen : Object {
  explicit Hen(Ref<Egg>) {}
};
enum class Screens { Map, Level };
struct Camera : Object {};
struct Cameras : Object {
  Cameras(Named<Camera, Screens::Map> map, Named<Camera, Screens::Level> level) : Map(map), Level(level) {}
  Ref<Camera> Map, Level;
};
struct Gift : Object {
  Gift(std::string text, int count, Ref<IShop> shop) : Text(text), Count(count), Shop(shop) {}
  std::string Text;
  int Count;
  Ref<IShop> Shop;
};
// Declared ahead because IHolder names it in BoundTo. That alias lets the container choose
// Holder<T> for IHolder<T> without a Bind call, which the case on generic services relies on.
template <class T>
struct Holder;
template <class T>
struct IHolder {
  using BoundTo = Holder<T>;
  virtual ~IHolder() = default;
  T Value{};
};
template <class T>
struct Holder : Object, IHolder<T> {};
// Has no constructor parameters; its dependencies come in through Construct, so it can be made
// outside the container and filled afterwards.
struct Component : Object {
  void Construct(Ref<IShop> shop, const Factory<Popup>& popups) {
    Shop = shop;
    Popups = popups;
  }
  Ref<IShop> Shop;
  Factory<Popup> Popups;
};

// Returns the message of an InvalidOperation, or an empty text when nothing is thrown, so a check
// on the start of the message also fails if the work succeeds. Exceptions not caught as
// InvalidOperation pass through to doctest.
std::string FailureOf(const std::function<void()>& work) {
  try {
    work();
  } catch (const InvalidOperation& e) {
    return e.what();
  }
  return "";
}

// doctest builds a new fixture for each case, so bindings added or removed in one don't reach the
// next.
struct Fixture {
  Ref<Container> In = std::make_shared<Container>();
  Fixture() {
    // Transient, because the name depends on who asks: a single object would keep the name of its
    // first asker.
    In->Bind<INotebook>([](InjectContext& context) {
        auto log = std::make_shared<Logger>();
        log->Name = ShortName(context.Asker);
        return log;
      }).Transient();
    // Bound before Farm, and the list checks count on that order: Shop stands at index 0 of the
    // IInitializable objects and Farm at index 1.
    In->Bind<Shop>().As<IShop, IInitializable>().Single();
    In->Bind<Farm>().As<IInitializable>().Single().CopyToSubs();
    // The identifier keeps Sale out of plain IShop requests. Without it, Shop and Sale would both
    // answer them and the request would be refused.
    In->Bind<Sale>().As<IShop>().Id("sale").Transient();
    In->Bind<Popup>().Transient();
    In->Bind<Screen>().Transient();
    // Needs no lifetime: it takes a text and a number at creation, and such a binding passes
    // WiringFaults without one.
    In->Bind<Gift, std::string, int>();
    In->Bind<Http>().Single();
    In->Bind<Analytics>().Single();
  }
};
}  // namespace

TEST_CASE_FIXTURE(Fixture, "one object stands under all its interfaces, also in lists") {
  auto screen = In->Resolve<Screen>();
  REQUIRE(screen->All.size() == 2);
  // The list holds interface pointers, so the cast leads back to the Shop for an identity check.
  // An object of another type would give null and fail.
  CHECK(dynamic_cast<Shop*>(screen->All[0].get()) == In->Resolve<Shop>().get());
  CHECK(dynamic_cast<Shop*>(In->Resolve<IShop>().get()) == In->Resolve<Shop>().get());
  CHECK(dynamic_cast<Farm*>(screen->All[1].get()) == In->Resolve<Farm>().get());
}

TEST_CASE_FIXTURE(Fixture, "identifiers tell bindings of one type apart") {
  CHECK(In->Resolve<Screen>()->Sale->Price() == 1);
  CHECK(In->Resolve<IShop>()->Price() == 3);
  auto map = std::make_shared<Camera>();
  In->Bind(map).Id(Screens::Map);
  In->Bind<Camera>().Id(Screens::Level).Single();
  In->Bind<Cameras>().Transient();
  CHECK(In->Resolve<Cameras>()->Map == map);
  // Cameras is transient, but Level is single, so the separate request must return the very camera
  // that was injected.
  CHECK(In->Resolve<Cameras>()->Level == In->Resolve<Camera>(Screens::Level));
  CHECK(In->Resolve<Cameras>()->Level != map);
}

TEST_CASE_FIXTURE(Fixture, "a factory makes new objects and injects what is bound by then") {
  auto popups = In->Resolve<Screen>()->Popups;
  auto before = popups.Create();
  CHECK(popups.Create() != before);
  // The old binding goes first, since two plain bindings of IShop would be refused. The popup made
  // before keeps its Shop at 3, while the next Create looks up IShop again and gets Sale at 1.
  In->Unbind<IShop>();
  In->Bind<Sale>().As<IShop>().Transient();
  CHECK(before->Shop->Price() == 3);
  CHECK(popups.Create()->Shop->Price() == 1);
}

TEST_CASE_FIXTURE(Fixture, "a factory's arguments come before the dependencies") {
  struct Sender : Object {
    explicit Sender(Factory<Gift, std::string, int> gifts) : Gifts(gifts) {}
    Factory<Gift, std::string, int> Gifts;
  };
  In->Bind<Sender>().Transient();
  auto gift = In->Resolve<Sender>()->Gifts.Create("corn", 5);
  CHECK(gift->Text == "corn");
  CHECK(gift->Count == 5);
  CHECK(gift->Shop->Price() == 3);
  // A count of 1 gives a camera; 0 gives null, which is reported as a failure instead of being
  // handed out. The argument type belongs to the binding, so a plain request for Camera finds
  // nothing.
  In->Bind<Camera, int>([](InjectContext&, int count) { return count ? std::make_shared<Camera>() : nullptr; });
  CHECK(Factory<Camera, int>(In).Create(1));
  CHECK(FailureOf([&] { Factory<Camera, int>(In).Create(0); }).starts_with("The binding's method made nothing"));
  CHECK(FailureOf([&] { In->Resolve<Camera>(); }).starts_with("Nothing is bound to"));
}

TEST_CASE_FIXTURE(Fixture, "a binding's method sees who asks") {
  CHECK(In->Resolve<Shop>()->Log->Name == "Shop");
  CHECK(In->Resolve<INotebook>()->Name == "");
}

TEST_CASE_FIXTURE(Fixture, "conditions are tested at each request and go before other bindings") {
  bool cheap = false;
  // The condition captures the flag by reference, so flipping it later changes the outcome: false
  // leaves Shop at 3, true puts Sale at 1 before it without a clash.
  In->Bind<Sale>().As<IShop>().Single().When([&](const InjectContext&) { return cheap; });
  CHECK(In->Resolve<Popup>()->Shop->Price() == 3);
  cheap = true;
  CHECK(In->Resolve<Popup>()->Shop->Price() == 1);
}

TEST_CASE_FIXTURE(Fixture, "services that need each other find each other on first use") {
  auto http = In->Resolve<Http>();
  CHECK(http->Reports->Calls == http);
  CHECK(http->Reports.Get() == In->Resolve<Analytics>());
  // Popup is transient, yet a Lazy keeps the first object it obtained, so both calls return the
  // same one.
  Lazy<Popup> transient(In);
  CHECK(transient.Get() == transient.Get());
}

TEST_CASE_FIXTURE(Fixture, "a sub-container has copies of marked bindings and else its parent's objects") {
  auto sub = std::make_shared<Container>(In);
  CHECK(sub->Resolve<Shop>() == In->Resolve<Shop>());
  CHECK(sub->Resolve<Farm>() != In->Resolve<Farm>());
  auto all = sub->ResolveAll<IInitializable>();
  // Two, not three: the sub-container's own Farm takes the place of its parent's in the list,
  // still after Shop.
  REQUIRE(all.size() == 2);
  CHECK(dynamic_cast<Farm*>(all[1].get()) == sub->Resolve<Farm>().get());

  for (auto screen : {Screens::Map, Screens::Level}) sub->Bind<Camera>().Id(screen).Transient();
  sub->Bind<Cameras>().Transient();
  CHECK(sub->Resolve<Cameras>()->Map);
  // Bindings made in the sub-container aren't visible from the parent. TryResolve gives an empty
  // reference here instead of throwing.
  CHECK(!In->TryResolve<Camera>(Screens::Map));
}

TEST_CASE_FIXTURE(Fixture, "a generic service has one object for each type") {
  struct Reader : Object {
    Reader(Ref<IHolder<int>> number, Ref<IHolder<bool>> flag) : Number(number), Flag(flag) {}
    Ref<IHolder<int>> Number;
    Ref<IHolder<bool>> Flag;
  };
  auto sub = std::make_shared<Container>(In);
  sub->Bind<Reader>().Transient();
  // The Reader is gone after this line, but the holder stays with the container. The 7 written
  // through the sub-container is then read through the parent, so both share one object.
  sub->Resolve<Reader>()->Number->Value = 7;
  CHECK(In->Resolve<IHolder<int>>()->Value == 7);
  CHECK(sub->Resolve<Reader>()->Flag == In->Resolve<IHolder<bool>>());
}

TEST_CASE("eager singles are made when the container stands, in binding order") {
  // Static, because local classes can't use an automatic variable of the enclosing function.
  static std::string made;
  made.clear();
  struct Early : Object {
    Early() { made += "early "; }
  };
  struct Needed : Object {
    Needed() { made += "needed "; }
  };
  struct Late : Object {
    explicit Late(Ref<Needed>) { made += "late "; }
  };
  auto container = std::make_shared<Container>();
  container->Bind<Late>().Eager();
  container->Bind<Early>().Eager();
  container->Bind<Needed>().Single();
  container->CreateEager();
  // The second call must add nothing to the text. Late is bound first but needs Needed, which is
  // therefore made before it; Early follows in binding order.
  container->CreateEager();
  CHECK(made == "needed late early ");
}

TEST_CASE_FIXTURE(Fixture, "an object that stands already gets what its operation asks for") {
  auto component = std::make_shared<Component>();
  In->Inject(*component, &Component::Construct);
  CHECK(component->Shop == In->Resolve<IShop>());
  CHECK(component->Popups.Create());
}

TEST_CASE_FIXTURE(Fixture, "failures name the path") {
  auto popups = In->Resolve<Screen>()->Popups;
  In->Unbind<IShop>();
  std::string prefix = "(anonymous namespace).";
  CHECK(FailureOf([&] { In->Resolve<Popup>(); }) == "Nothing is bound to " + prefix + "IShop <- " + prefix + "Popup");
  CHECK(FailureOf([&] { In->Resolve<IShop>("dear"); }) == "Nothing is bound to 'dear' of " + prefix + "IShop");
  In->Bind<Hen>().Single();
  In->Bind<Egg>().Transient();
  // The second round shows that a failed attempt leaves nothing behind that would change the
  // message of the next one.
  for (int again = 0; again < 2; ++again) {
    CHECK(FailureOf([&] { In->Resolve<Hen>(); }) ==
          "Circular dependency: " + prefix + "Hen <- " + prefix + "Egg <- " + prefix + "Hen");
    CHECK(FailureOf([&] { In->Resolve<Egg>(); }).starts_with("Circular dependency"));
  }
  // Drops the container while the factory lives on. The factory doesn't keep it alive, so Create
  // has to report that it is gone.
  In.reset();
  CHECK_THROWS_AS(popups.Create(), ObjectDisposed);
}

namespace {
struct WindowNeeds {
  Ref<INotebook> Log;
};
struct Building : Object {
  // Gives the base class its dependency without Market's constructor passing it on; the container
  // calls it for a derived object too.
  void InjectBase(Ref<IShop> shop) { BaseShop = shop; }
  Ref<IShop> BaseShop;
};
struct Market : Building {
  struct Needs {
    WindowNeeds Window;
    Ref<IShop> Shop;
    Named<IShop, "sale"> Sale;
    Factory<Gift, std::string, int> Gifts;
    Lazy<Http> Calls;
    Many<IInitializable> All;
    Ref<IHolder<int>> Number;
    Optional<Farm> Farmland;
    Optional<Camera> Lens;
    Optional<Factory<Popup>> Popups;
    Optional<Factory<Cameras>> Studio;
  };
  // The creation argument comes first, then the struct, whose fields the container fills by their
  // types.
  Market(int stalls, Needs needs) : Stalls(stalls), Use(std::move(needs)) {}
  int Stalls;
  Needs Use;
};
}  // namespace

TEST_CASE_FIXTURE(Fixture, "a struct of needs is filled, also one inside it; what is optional may be missing") {
  In->Bind<Market, int>();
  auto market = Factory<Market, int>(In).Create(4);
  auto& use = market->Use;
  CHECK(market->Stalls == 4);
  CHECK(market->BaseShop == use.Shop);
  // The asker is the object being built, not the struct WindowNeeds that holds the field.
  CHECK(use.Window.Log->Name == "Market");
  CHECK(use.Shop->Price() == 3);
  CHECK(use.Sale->Price() == 1);
  CHECK(use.All.size() == 2);
  CHECK(use.Farmland == In->Resolve<Farm>());
  CHECK(!use.Lens);
  CHECK(use.Popups->Create());
  // An optional factory is empty when its product isn't bound: Cameras has no binding here, while
  // Popup has one.
  CHECK(!use.Studio);
}

TEST_CASE_FIXTURE(Fixture, "faults of the wiring are found without making anything") {
  In->Bind<Market, int>();
  // Neither the unbound optional Camera, the Lazy cycle nor the unbound IHolder counts as a fault.
  CHECK(In->WiringFaults().empty());

  In->Unbind<Gift>();
  // A second Farm binding. Being optional in Market excuses a missing binding, not an ambiguous
  // one.
  In->Bind<Farm>().Single();
  In->Bind<Camera>();
  std::string faults;
  for (auto& fault : In->WiringFaults()) faults += fault + "\n";
  // Cuts out each namespace prefix, 22 characters long, until none is left, so the expected text
  // stays readable.
  for (size_t at; (at = faults.find("(anonymous namespace).")) != faults.npos;) faults.erase(at, 22);
  CHECK(faults ==
        "Farm, Farm are all bound to Farm <- Market\n"
        "Neither Single() nor Transient() is said in the binding of Camera\n"
        "Nothing is bound to Gift <- Market\n");
  // A promised type no longer counts as unbound: the Gift fault goes and two of the three remain.
  In->Promise<Gift>();
  CHECK(In->WiringFaults().size() == 2);
}

TEST_CASE_FIXTURE(Fixture, "a binding without a lifetime and a second binding of one type are refused") {
  In->Bind<Camera>();
  CHECK(FailureOf([&] { In->Resolve<Camera>(); }).starts_with("Neither Single() nor Transient()"));
  In->Bind<Sale>().As<IShop>().Single();
  // The clash shows at the request; the second Bind itself goes through.
  CHECK(FailureOf([&] { In->Resolve<Popup>(); }).contains("Sale are all bound to"));
}

TEST_CASE("a fallback serves until a real binding comes, wherever that stands") {
  auto parent = std::make_shared<Container>();
  auto sub = std::make_shared<Container>(parent);
  // Bound twice on purpose: repeated fallbacks neither clash nor appear twice in the list.
  for (int again = 0; again < 2; ++again) sub->Bind<Sale>().As<IShop>().Single().Fallback();
  CHECK(sub->Resolve<IShop>()->Price() == 1);
  CHECK(sub->ResolveAll<IShop>().size() == 1);

  // A real binding in the parent outranks the nearer fallback, even after that has already served
  // a request. The null notebook does no harm, as Price never reads it.
  parent->Bind(std::make_shared<Shop>(nullptr)).As<IShop>();
  CHECK(sub->Resolve<IShop>()->Price() == 3);
  CHECK(sub->ResolveAll<IShop>() == std::vector{sub->Resolve<IShop>()});
}
