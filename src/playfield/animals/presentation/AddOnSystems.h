#pragma once
#include "playfield/boosters/presentation/BoosterViews.h"
#include "playfield/presentation/intro/ExtraCardDeal.h"
#include "playfield/views/cards/CardVisibility.h"

// What the systems that show animals and power-ups share.

namespace Features::Playfield {

/// Loads a template before the level starts.
template <class TView>
class TemplateSystem : public EcsSystemController {
 protected:
  TemplateSystem(BoosterViewNeeds needs, std::string key) : Use(std::move(needs)), _key(std::move(key)) {}
  Task<> OnInitialize(CancellationToken token) override {
    Resources().Attach(Use.Assets);
    Template = co_await Use.Assets->template LoadAsync<TView>(_key, token);
  }

  const BoosterViewNeeds Use;
  Common::ViewTemplate<TView> Template;

 private:
  std::string _key;
};

/// Gives a view of the template to each card that fits the matcher. With that view a card no longer fits.
template <class TView>
class SetViewSystem : public TemplateSystem<TView>, public IExecuteSystem {
 public:
  void Execute() override {
    for (auto& card : _bare) SetView(card);
  }

 protected:
  SetViewSystem(BoosterViewNeeds needs, std::string key, const Common::Ecs::Matcher& bare)
      : TemplateSystem<TView>(needs, std::move(key)), _bare(needs.PlayField->GetGroup(bare)) {}
  virtual void SetView(PlayFieldEntity& card) = 0;

 private:
  PlayFieldGroup _bare;
};

/// Gives switchers to the kinds of cards that the common one leaves out.
class CreateSwitcherSystem : public EcsSystemController, public IExecuteSystem {
 public:
  void Execute() override;

 protected:
  using Switcher = Ref<Views::Visibility::Infrastructure::ICardVisibility>;
  void Give(PlayFieldContext& playField, Common::Ecs::Kind cards, Switcher switcher);

 private:
  std::vector<std::pair<PlayFieldGroup, Switcher>> _kinds;
};

/// When the hunter's card has gone from sight, the face-up cards that it held look playable again.
class SetVisibleCardUnderHunterViewSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 protected:
  SetVisibleCardUnderHunterViewSystem(Ref<PlayFieldContext> playField, Common::Ecs::Kind animal);
  bool Filter(PlayFieldEntity& hunter) override {
    return hunter.hasLocksCards() && !hunter.isPresentVisuallyOnPlayfield();
  }
  void Execute(EntitySpan<PlayFieldEntity> hunters) override;

 private:
  Ref<PlayFieldContext> _playField;
};

/// A card that comes from outside is dimmed like other unplayable ones only after its deal.
class SemiVisibleAfterDealSystem : public ReactiveEcsSystemController<PlayFieldEntity> {
 protected:
  SemiVisibleAfterDealSystem(Ref<PlayFieldContext> playField, Common::Ecs::Kind cards);
  bool Filter(PlayFieldEntity& card) override;
  void Execute(EntitySpan<PlayFieldEntity> cards) override;
};

/// Ends when the intro deals the card, or has passed it over.
Task<> WaitForDeal(EntityRef<PlayFieldEntity> card, CancellationToken token);

/// The half of what is seen of the board, with a margin, as far as the board has scrolled.
glm::vec2 GetHalfVisibleSize(PlayFieldContext& playField, const PlayfieldCanvas& canvas);

/// Deals the cards in from outside the board, side by side, until all have landed. `dress` gives a card's deal its
/// particles and sounds.
Task<> DealFromOutside(PlayFieldContext& playField, const PlayfieldCanvas& canvas, const PlayFieldGroup& cards,
                       const std::function<void(PlayFieldEntity&, Extensions::ExtraCardDeal&)>& dress,
                       CancellationToken token);

}  // namespace Features::Playfield
