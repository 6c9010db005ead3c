#pragma once
#include "playfield/data/PlayfieldStates.h"
#include "playfield/views/animals/AnimalView.h"
#include "playfield/views/animals/CarriedView.h"

namespace Engine {
class Text;
}

namespace Features::Playfield::Views::Squirrel {

class NutView;

/// The squirrel with its basket, and the number of nuts that haven't reached that yet.
class SquirrelView : public AnimalView, public BlockCard::Infrastructure::IBlockCardView {
 public:
  enum class SquirrelOrientation { Left, Right };

  /// The largest count is the number of all its nuts; the counter falls only as they arrive.
  void SetCountLeftSteps(int count) override;
  void PutIntoBasket(NutView& nut);
  void TakeOutOfBasket(NutView& nut);
  Engine::Node& BasketRoot() const { return *_basketRoot; }

  void ChangeOrientation(SquirrelOrientation orientation);
  Task<> Show(CancellationToken token);
  Task<> Hide(CancellationToken token);
  void FadeNutCounter(float alpha);
  static void Describe(Fields<SquirrelView>& f);

 protected:
  void OnCreated() override { _viewRoot->SetScale(Engine::vec3(0)); }

 private:
  void UpdateNutCounter();

  Engine::Link<Engine::Node> _viewRoot, _squirrelModelRoot, _basketRoot;
  Engine::Link<Engine::CanvasGroup> _counter;
  Engine::Link<Engine::Text> _counterText;
  int _nuts = 0;
  std::vector<Engine::Link<NutView>> _arrived;
  Engine::Tween _pulse;
};

class NutView : public CarriedView {
 public:
  bool IsFlying() const { return _nutState == NutState::MovingToSquirrel || _nutState == NutState::MovingToBasket; }
  /// The nut flies over the board into the squirrel's basket, where it vanishes.
  Task<> MoveToSquirrel(Engine::Link<SquirrelView> squirrel, Engine::Node& board);
  /// The nuts of a squirrel that leaves fall out of its basket, each to another side.
  Task<> PlayNutsJumpFromBasketAnimation(Engine::Link<Engine::Node> parent, int nutIndex, int totalNutsCount);
  void SetToDefault() override;
  static void Describe(Fields<NutView>& f) { f.Base<CarriedView>(); }

 private:
  using NutState = Data::Squirrel::NutState;
  NutState _nutState = NutState::Default;
};

}  // namespace Features::Playfield::Views::Squirrel
