#pragma once
#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Text.h"
#include "events/dice/api/DiceQuestRecords.h"
#include "map/scene/marker/MapPlayerMarkerView.h"
#include "presentation/graphics/SkuGraphics.h"
#include "presentation/skins/DynamicView.h"

// The board in the world. Its parts only do what they are told.

namespace Features::DiceQuest {

/// Where a flight ends and how it gets there: it takes 1 / TimeScale seconds and rises above both ends.
struct DiceQuestFlight {
  Engine::vec2 To{0};
  float TimeScale = 1, LiftoffMultiplier = 100;
};
float GetHighestPointBetweenTwoPositions(float to, float from, float multiplier);
/// The share of the time in which it rises.
float GetTimeOffset(float to, float from, float highest);
Task<> Fly(Engine::Link<Engine::Node> node, DiceQuestFlight flight, CancellationToken token);

/// What lies on a tile.
class DiceQuestBoardReward : public Engine::Component {
 public:
  void UpdateRewardSku(const Common::IReward& reward, std::string formattedRewardCount);
  void ShowReward() { _animator->SetTrigger("Show"); }
  void CollectReward() { _animator->SetTrigger("Collect"); }
  void DisableReward() { _animator->Play("init"); }
  static void Describe(Fields<DiceQuestBoardReward>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Text> _amount;
  Engine::Link<Common::RewardGraphicBase> _skuMeshRenderer;
};

class DiceQuestBoardTileView : public Engine::Component {
 public:
  DiceQuestBoardReward& TileRewardView() const { return *_tileRewardView; }
  /// Its place in the drawing, and how it looks without a key.
  void Initialize(int order, Engine::Sprite look);
  void ShowReward();
  void SetGlowImageActive(bool isActive) { _glowImage->Owner().SetActive(isActive); }
  void Glow() { _animator->SetTrigger("GlowDefault"); }
  void Wave(bool isBonus) { _animator->SetTrigger(isBonus ? "BonusWave" : "Wave"); }
  /// The token's weight.
  void Dip() { _animator->SetTrigger("Hole"); }
  void SetJackpotActive(bool isJackpotReward);
  /// A tile with a key has its own colour, also while the token stands on it; in the bonus task all shine alike.
  void SetLook(bool isKeyTile, bool isBonusTile);
  static void Describe(Fields<DiceQuestBoardTileView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<DiceQuestBoardReward> _tileRewardView;
  Engine::Link<Engine::Animator> _jackpotItem;
  Engine::Link<Engine::SpriteRenderer> _glowImage, _look;
  Engine::Sprite _keyLook, _bonusLook, _plainLook;
};

class DiceQuestBoardLapsSign : public Engine::Component {
 public:
  void SetLapCounterText(int completedLapsForTask, int lapsTargetForTask);
  void SetLapSignActive(bool isActive) { Owner().SetActive(isActive); }
  void Highlight() { _animator->SetTrigger("Glow"); }
  static void Describe(Fields<DiceQuestBoardLapsSign>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Text> _lapCounterText;
};

/// The token: the player's figure, hopping from tile to tile.
class DiceQuestPlayerMarkerView : public Map::Views::PlayerMarkerViewBase {
 public:
  Task<> MovePlayerMarkerToPosition(Engine::vec2 position, CancellationToken token) {
    return Fly(Owner(), {position, 5, 20}, std::move(token));
  }
  void AnimateSpring() { _animator->SetTrigger("Spring"); }
  void PlayFX();
  static void Describe(Fields<DiceQuestPlayerMarkerView>& f);

 private:
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::ParticleSystem> _playerMarkerFX;
};

/// A flat figure: while it hops over the lawn its face changes, and from the last hop on it shows what was thrown.
class RollingDiceView : public Engine::Component {
 public:
  static constexpr int FacesCount = 6;
  /// Fails with ArgumentOutOfRange for a face that the die doesn't have.
  Task<> RollDice(int throwResult);
  Task<> HideDice();
  static void Describe(Fields<RollingDiceView>& f);

 private:
  Task<> ChangeFaces(int throwResult);
  Engine::Link<Engine::Animator> _throwAnimator, _hideAnimator;
  Engine::Link<Engine::SpriteRenderer> _face;
  std::vector<Engine::Sprite> _faces;
};

class DiceQuestBoardView : public Engine::Component {
 public:
  /// The places stand in the order of the way; the first is the start.
  struct Place {
    Engine::vec2 Position{0};
    Engine::Sprite Look;
    static void Describe(Fields<Place>& f);
  };
  Engine::Link<DiceQuestPlayerMarkerView> PlayerMarkerView;
  Engine::Link<Engine::Node> TilesRoot;
  std::vector<Place> Places;
  std::vector<Engine::Link<DiceQuestBoardTileView>> BoardTiles;
  Engine::Link<RollingDiceView> RollingDice;
  Engine::Link<DiceQuestBoardLapsSign> LapsSign;
  Engine::Link<Common::DynamicAssets::DynamicView> RootDynamicView;

  /// Shows the tree of the task.
  void SetTaskData(DiceQuestTaskType taskType);
  static void Describe(Fields<DiceQuestBoardView>& f);

 private:
  std::map<DiceQuestTaskType, Engine::Link<Engine::Node>> _centralObjects;
};

}  // namespace Features::DiceQuest
