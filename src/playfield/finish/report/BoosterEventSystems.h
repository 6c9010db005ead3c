/*
 * Declares a base class that does the whole reporting and small subclasses that supply a name, a
 * matcher and extra fields. The constructor only fetches the group; nothing is reported until
 * Initialize subscribes to it, and TearDown ends that. A new booster event needs just a subclass
 * with its own AddFields.
 */
#pragma once
#include "common/analytics/CommonEventFactory.h"
#include "common/analytics/IAnalyticsStream.h"
#include "common/player/records/PlayerData.h"
#include "common/player/repositories/IRepository.h"
#include "ecs/PlayField.h"
#include "framework/systems/EcsNames.h"

// Each use of a booster, and a bomb that ends the level, is reported at the moment at which it happens.

namespace Features::Playfield::Events {

class BoosterEventSystem : public EcsSystemController, public IInitializeSystem, public ITearDownSystem {
 public:
  struct Needs {
    Ref<PlayFieldContext> PlayField;
    Ref<Common::CommonEventFactory> EventFactory;
    Ref<Common::IAnalyticsStream> Analytics;
    Ref<Common::IRepository<Common::IUnmappedPlayerDataPart>> Player;
  };
  void Initialize() override;
  void TearDown() override { _used.Dispose(); }

 protected:
  /// The event goes out whenever an entity comes to fit `use`.
  BoosterEventSystem(Needs needs, const char* name, const Common::Ecs::Matcher& use)
      : _use(std::move(needs)), _name(name), _uses(_use.PlayField->GetGroup(use)) {}
  /// Adds the fields that follow "level".
  virtual void AddFields(EventStream::Event& event, PlayFieldContext& playField, const PlayFieldEntity& entity) = 0;

 private:
  // Must stay declared before _uses: the constructor moves the needs in here and then takes the
  // group from the moved copy.
  Needs _use;
  // Only the pointer is kept, so the name has to outlive the system, as a string literal does.
  const char* _name;
  PlayFieldGroup _uses;
  Subscription _used;
};

class UndoEventSystem : public BoosterEventSystem {
 public:
  explicit UndoEventSystem(Needs needs);

 private:
  void AddFields(EventStream::Event& event, PlayFieldContext& playField, const PlayFieldEntity&) override;
};

class Plus5EventSystem : public BoosterEventSystem {
 public:
  explicit Plus5EventSystem(Needs needs);

 private:
  void AddFields(EventStream::Event& event, PlayFieldContext& playField, const PlayFieldEntity&) override;
  // The count of free uses at the previous event, against which the next one is compared. It
  // starts at 0 with each new system.
  int _freeSpent = 0;
};

// A corner wild is reported when it is both a corner wild and played, whichever comes last.
class CornerWildEventSystem : public BoosterEventSystem {
 public:
  explicit CornerWildEventSystem(Needs needs);

 private:
  void AddFields(EventStream::Event& event, PlayFieldContext& playField, const PlayFieldEntity& card) override;
};

class BombExplodeEventSystem : public BoosterEventSystem {
 public:
  explicit BombExplodeEventSystem(Needs needs)
      : BoosterEventSystem(std::move(needs), "level_suicide", PlayFieldMatcher::AllOf(PlayFieldMatcher::BombFinish)) {}

 private:
  // Adds nothing, so the event carries the level as its only field from here.
  void AddFields(EventStream::Event&, PlayFieldContext&, const PlayFieldEntity&) override {}
};

}  // namespace Features::Playfield::Events
