#pragma once
#include "assets/pools/PoolStrategies.h"
#include "assets/provider/ViewTemplate.h"
#include "base/Event.h"
#include "common/scene/ViewWithButtons.h"

namespace Engine {
class BoxCollider;
class Camera;
class Canvas;
class CanvasGroup;
}  // namespace Engine
namespace Common {
class CreditsMeterView;
class PriceHolderView;
}  // namespace Common

namespace Features::Playfield::Views {
class AddNCardSpeedUp;
class CardView;
class ExtraWildCardHolderView;
class FadeInContainerView;
class PlayfieldBackgroundView;
class Plus5View;
class ProposeFinishLevelView;
class RopesPlayfieldView;
class ScrollingViews;
class StackClickAreaView;
class StarMeterView;
class StreakMeterView;
namespace Ladder {
class LadderUIView;
}
namespace Reflection {
class ReflectionCardView;
}

/// The whole scene of a level: board, stack, tray, meters and buttons. Systems and controllers get its parts here.
class PlayfieldCanvas : public Common::ViewWithButtons, public Common::IPrefabPoolCallbacks {
 public:
  static constexpr float PlaneDistance = 2048;  ///< from the camera
  using CanvasGroups = std::vector<Engine::Link<Engine::CanvasGroup>>;

  Event<> OnOpenMenu;

  Engine::Node& PlayfieldTransform() const { return *_playfieldTransform; }  ///< holds the cards of the board
  Engine::Node& PlayfieldCodeBreakersTransform() const { return *_playfieldCodeBreakersTransform; }
  Engine::Node& LocationViewTransform() const { return *_locationViewTransform; }  ///< for views of features
  Engine::Node& StackTransform() const { return *_stackTransform; }                ///< where the next card lies
  Engine::Node& TrayTransform() const { return *_trayTransform; }                  ///< where played cards land
  Engine::Node& BottomElements() const { return *_bottomElements; }
  Engine::Node& GemsMeterRoot() const { return *_gemsMeterRoot; }
  Engine::Node& DecoCurrencyMeterRoot() const { return *_decoCurrencyMeterRoot; }
  Engine::Node& GemsBasketRoot() const { return *_gemsBasketRoot; }
  Engine::Node& MenuButtonView() const { return *_menuButtonView; }
  // Boosters and meters, each in its place.
  StarMeterView& StarMeter() const { return *_starMeterView; }
  StreakMeterView& StreakMeter() const { return *_streakMeterView; }
  ExtraWildCardHolderView& ExtraWildCardHolder() const { return *_extraWildCardHolderView; }
  Common::PriceHolderView& ExtraWildCardPriceView() const { return *_extraWildCardPriceView; }
  AddNCardSpeedUp& AddNCardSpeedUpArea() const { return *_addNCardSpeedUp; }
  Plus5View& Plus5() const { return *_plus5View; }
  Common::PriceHolderView& Plus5PriceView() const { return *_plus5PriceView; }
  ProposeFinishLevelView& ProposeFinishLevel() const { return *_proposeFinishLevelView; }
  Common::PriceHolderView& UndoPriceView() const { return *_undoPriceView; }

  Engine::Canvas& Canvas() const { return *_playfieldCanvas; }
  Engine::Camera* Camera() const;
  PlayfieldBackgroundView& Background() const { return *_playfieldBackgroundView; }
  Common::CreditsMeterView& CreditsMeter() const { return *_creditsMeterView; }
  ScrollingViews& ScrollingHints() const { return *_scrollingViews; }
  RopesPlayfieldView& RopesLayer() const { return *_ropesPlayfieldView; }
  Ladder::LadderUIView& LadderCounter() const { return *_ladderUIView; }
  /// The mirror over the tray, once it has been made.
  Reflection::ReflectionCardView& TrayReflection() const { return *_reflectionCardView; }
  void SetReflectionCardView(const Common::ViewTemplate<Reflection::ReflectionCardView>& view);
  FadeInContainerView& FadeInContainer() const { return *_fadeInContainer; }
  StackClickAreaView& StackClickArea() const { return *_stackClickArea; }

  /// The cards of the board by the names of their nodes, with what makes each touchable.
  std::vector<std::pair<CardView*, Engine::BoxCollider*>> PlayfieldCards() const;

  // What fades out when the board explodes, when the level is won or lost, and after a win streak.
  const CanvasGroups& ExplosionCanvasGroups() const { return _explosionCanvasGroups; }
  const CanvasGroups& WinCanvasGroups() const { return _winCanvasGroups; }
  const CanvasGroups& LoseCanvasGroups() const { return _loseCanvasGroups; }
  const CanvasGroups& WinStreakCanvasGroups() const { return _winStreakCanvasGroups; }
  void AddToWinCanvasGroup(Engine::Link<Engine::CanvasGroup> group) { _winCanvasGroups.push_back(group); }
  void AddToExplosionCanvasGroup(Engine::Link<Engine::CanvasGroup> group) { _explosionCanvasGroups.push_back(group); }

  void SetCameraToPlayfieldCanvas(Engine::Camera& camera);

  /// What is left when the stack is empty: to end the level, and to buy more cards where they are offered.
  void ShowProposeToLooseView(bool isPlus5Offered);
  void HideProposeToLooseView();

  /// Makes a feature's view below one of the nodes. It goes when the canvas returns to its pool.
  template <class T>
  T& Create(const Common::ViewTemplate<T>& view, Engine::Node& parent) {
    auto& made = view.MakeUnder(parent);
    _objectsToDeleteAfterReturnToPool.emplace_back(made.Owner());
    return made;
  }

  void BeforeSpawn() override {}
  void AfterReturnToPool() override;
  static void Describe(Fields<PlayfieldCanvas>& f);

 protected:
  void OnCreated() override;

 private:
  Engine::Link<Engine::Node> _playfieldTransform, _playfieldCodeBreakersTransform, _locationViewTransform,
      _stackTransform, _trayTransform, _bottomElements, _gemsMeterRoot, _decoCurrencyMeterRoot, _gemsBasketRoot,
      _menuButtonView;
  Engine::Link<Engine::Canvas> _playfieldCanvas;
  Engine::Link<Engine::Button> _menuButton;
  Engine::Link<PlayfieldBackgroundView> _playfieldBackgroundView;
  Engine::Link<Common::CreditsMeterView> _creditsMeterView;
  Engine::Link<StarMeterView> _starMeterView;
  Engine::Link<Plus5View> _plus5View;
  Engine::Link<Common::PriceHolderView> _plus5PriceView, _undoPriceView, _extraWildCardPriceView;
  Engine::Link<StreakMeterView> _streakMeterView;
  Engine::Link<ExtraWildCardHolderView> _extraWildCardHolderView;
  Engine::Link<AddNCardSpeedUp> _addNCardSpeedUp;
  Engine::Link<ProposeFinishLevelView> _proposeFinishLevelView;
  Engine::Link<ScrollingViews> _scrollingViews;
  Engine::Link<RopesPlayfieldView> _ropesPlayfieldView;
  Engine::Link<Ladder::LadderUIView> _ladderUIView;
  Engine::Link<Reflection::ReflectionCardView> _reflectionCardView;
  Engine::Link<FadeInContainerView> _fadeInContainer;
  Engine::Link<StackClickAreaView> _stackClickArea;
  CanvasGroups _explosionCanvasGroups, _winCanvasGroups, _loseCanvasGroups, _winStreakCanvasGroups;

  std::vector<Engine::Link<Engine::Node>> _objectsToDeleteAfterReturnToPool;
};

/// Stands behind what the playfield's camera shows, for windows that come before the common background.
class PlayfieldCameraBackgroundCanvas : public Engine::Component {
 public:
  Engine::Node& BackgroundContainer() const { return *_backgroundContainer; }
  void SetCameraToPlayfieldCanvas(Engine::Camera& camera);
  static void Describe(Fields<PlayfieldCameraBackgroundCanvas>& f);

 protected:
  void OnCreated() override { _backgroundContainer->SetActive(false); }

 private:
  Engine::Link<Engine::Canvas> _playfieldBackgroundCanvas;
  Engine::Link<Engine::Node> _backgroundContainer;
};

}  // namespace Features::Playfield::Views
