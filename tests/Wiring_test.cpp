#include <doctest/doctest.h>

#include <set>

#include "GameTest.h"
#include "app/root/GameRunner.h"
#include "events/pass/FarmerPassSteps.h"
#include "farm/season/api/FarmScreen.h"
#include "framework/systems/EcsSystemRegistry.h"
#include "map/hub/api/MapChain.h"
#include "map/hub/api/MapDecorators.h"
#include "map/scene/api/MapEntry.h"
#include "map/systems/MapSystems.h"
#include "playfield/core/PlayfieldSystemsOrder.h"
#include "playfield/flow/LevelResultParts.h"
#include "playfield/flow/QuitControllers.h"
#include "playfield/requests/LevelEndSteps.h"
#include "playfield/requests/LevelParts.h"
#include "playfield/tutorial/PlayfieldTutorials.h"
#include "session/login/api/ServicesStart.h"
#include "session/push/api/IMessagingService.h"
#include "store/offers/api/InAppStates.h"
#include "store/shop/api/StoreChain.h"
#include "tutorials/map/api/MapTutorials.h"

namespace {
/// The container of a game that has just been installed.
Container& WaitForInstallation(GameTest& game) {
  auto& container = *game.Runner->Game();
  for (int frames = 600; frames && !container.Has<Common::GameRunner>(); --frames) game.Play(1 / 60.);
  REQUIRE(container.Has<Common::GameRunner>());
  return container;
}

template <class... Tables>
void CheckRows(Container& container) {
  auto check = [&]<class Table>(std::type_identity<Table>) {
    auto joined = container.Supply<Joined<Table>>();
    for (int place = 0; auto& row : Table::Rows) {
      bool isBound = std::ranges::count(joined, place++, &JoinedEntry<Table>::Place) == 1;
      CHECK_MESSAGE(isBound, TypeName<Table>, ": ", JoinPlace<Table>::NameOf(row));
    }
  };
  (check(std::type_identity<Tables>()), ...);
}
}  // namespace

TEST_CASE("each row of each join table has its entry, and each system in the orders exists") {
  GameTest game;
  auto& container = WaitForInstallation(game);
  using namespace Features;
  CheckRows<Missions::FarmerPassSteps, Farm::FarmStates, Hub::MapChain, Hub::MapResumeChain, Hub::MapDecorators,
            Map::MapEntry, Playfield::LevelResultParts, Playfield::QuitQuestions, Playfield::LevelEndSteps,
            Playfield::LevelParts, Playfield::LevelMetaFeatures, Playfield::Tutorial::PlayfieldTutorials,
            Common::ServicesStart, Common::GameServices, Common::Messaging::MessagingAdapterUsers, Offers::InAppActions,
            Store::StoreChain, Common::Tutorial::MapTutorials>(container);

  auto systems = container.Resolve<Common::Ecs::EcsSystemRegistry>();
  for (auto* order : {&Playfield::PlayfieldSystemsOrder::Root(), &Map::MapSystems::MapSystemTypes()}) {
    for (auto system : *order) CHECK_MESSAGE(systems->Has(system), system->Name);
  }
}

TEST_CASE("every binding has a lifetime, and all that classes, systems and components need is bound once") {
  GameTest game;
  auto& container = WaitForInstallation(game);
  for (auto& fault : container.WiringFaults()) FAIL_CHECK(fault);

  // Systems and components are made without a binding.
  auto systems = container.Resolve<Common::Ecs::EcsSystemRegistry>();
  std::set<const TypeKey*> unbound;
  for (auto* need = Need::First(); need; need = need->Next) {
    if (systems->Has(need->Owner) || Engine::ComponentType::Find(need->Owner->Name)) unbound.insert(need->Owner);
  }
  CHECK(!unbound.empty());
  for (auto* owner : unbound) {
    for (auto& fault : container.WiringFaultsOf(owner)) FAIL_CHECK(fault);
  }
}
