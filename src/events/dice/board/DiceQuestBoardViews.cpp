/*
 * Carries out what the board's parts are told: flights along an arc, the looks of tiles and
 * prizes, the laps sign and the throw of the die. Fly computes its arc from the two functions
 * before it, and the token's hops go through it. The Describe methods tie names to fields, and the
 * other methods count on those links being filled.
 */
#include "events/dice/board/DiceQuestBoardViews.h"

#include "base/Errors.h"
#include "base/FrameLoop.h"
#include "base/Random.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "engine/motion/Tween.h"
#include "engine/scene/LinkFields.h"

namespace Features::DiceQuest {

using Engine::Along, Engine::Ease;

// The peak lies at least 50 above the higher end, plus a lift that shrinks as the ends move apart
// in height. From 0 to 100 with a multiplier of 20 it is 100 + 50 + 50 / 100 * 20 = 160. The inner
// maximum keeps the divisor from reaching zero when both ends are level.
float GetHighestPointBetweenTwoPositions(float to, float from, float multiplier) {
  constexpr float kLeast = 50;
  return std::max(to, from) + kLeast + kLeast / std::max(std::abs(from - to), kLeast) * multiplier;
}

// The climb's part of the whole vertical way, squeezed into 0.2 to 0.8 so that neither half gets
// too short. From 0 to 100 with a peak of 160 it is 160 / 220 * 0.6 + 0.2, about 0.64; level ends
// give 0.5. The peak must be above at least one end, or the divisor is zero.
float GetTimeOffset(float to, float from, float highest) {
  return (highest - from) / (2 * highest - from - to) * 0.6f + 0.2f;
}

Task<> Fly(Engine::Link<Engine::Node> node, DiceQuestFlight flight, CancellationToken token) {
  // A scale of 5 makes the flight last 0.2 seconds. Zero is not a valid scale.
  float seconds = 1 / flight.TimeScale, from = node->Position().y;
  float highest = GetHighestPointBetweenTwoPositions(flight.To.y, from, flight.LiftoffMultiplier);
  float rise = GetTimeOffset(flight.To.y, from, highest) * seconds;
  // The sideways move runs alongside and isn't awaited. The rise and the fall together take the
  // same time, so both directions end together.
  MoveTo(*node, Along::X, flight.To.x, seconds).By(Ease::Linear).Await(token).Forget();
  co_await MoveTo(*node, Along::Y, highest, rise).By(Ease::OutSine).Await(token);
  co_await MoveTo(*node, Along::Y, flight.To.y, seconds - rise).By(Ease::InSine).Await(token);
}

void DiceQuestBoardReward::Describe(Fields<DiceQuestBoardReward>& f) {
  f("_animator", &DiceQuestBoardReward::_animator);
  f("_amount", &DiceQuestBoardReward::_amount);
  f("_skuMeshRenderer", &DiceQuestBoardReward::_skuMeshRenderer);
}

void DiceQuestBoardReward::UpdateRewardSku(const Common::IReward& reward, std::string formattedRewardCount) {
  _skuMeshRenderer->SetGraphicByReward(reward);
  _amount->Set(std::move(formattedRewardCount));
}

// The names are plain strings: renaming a member doesn't change them, and the compiler doesn't
// compare the two.
void DiceQuestBoardTileView::Describe(Fields<DiceQuestBoardTileView>& f) {
  f("_animator", &DiceQuestBoardTileView::_animator);
  f("_tileRewardView", &DiceQuestBoardTileView::_tileRewardView);
  f("_jackpotItem", &DiceQuestBoardTileView::_jackpotItem);
  f("_glowImage", &DiceQuestBoardTileView::_glowImage);
  f("_look", &DiceQuestBoardTileView::_look);
  f("_keyLook", &DiceQuestBoardTileView::_keyLook);
  f("_bonusLook", &DiceQuestBoardTileView::_bonusLook);
}

// The plain look is stored first, because SetLook reads it.
void DiceQuestBoardTileView::Initialize(int order, Engine::Sprite look) {
  Owner().GetOrAdd<Engine::SortingGroup>().SetOrder(order);
  _plainLook = std::move(look);
  SetLook(false, false);
}

void DiceQuestBoardTileView::ShowReward() {
  Dip();
  _tileRewardView->ShowReward();
}

// The key wins over the bonus: a key tile in the bonus task still gets the key's look.
void DiceQuestBoardTileView::SetLook(bool isKeyTile, bool isBonusTile) {
  _look->SetPicture(isKeyTile ? _keyLook : isBonusTile ? _bonusLook : _plainLook);
}

// The trigger is set only for showing, after the node is switched on; hiding just switches it off.
void DiceQuestBoardTileView::SetJackpotActive(bool isJackpotReward) {
  _jackpotItem->Owner().SetActive(isJackpotReward);
  if (isJackpotReward) _jackpotItem->SetTrigger("Show");
}

void DiceQuestBoardLapsSign::Describe(Fields<DiceQuestBoardLapsSign>& f) {
  f("_animator", &DiceQuestBoardLapsSign::_animator);
  f("_lapCounterText", &DiceQuestBoardLapsSign::_lapCounterText);
}

void DiceQuestBoardLapsSign::SetLapCounterText(int completedLapsForTask, int lapsTargetForTask) {
  _lapCounterText->Set(std::to_string(completedLapsForTask) + "/" + std::to_string(lapsTargetForTask));
}

void DiceQuestPlayerMarkerView::Describe(Fields<DiceQuestPlayerMarkerView>& f) {
  // Adds the fields of the base class, which the two below don't cover.
  f.Base<PlayerMarkerViewBase>();
  f("_animator", &DiceQuestPlayerMarkerView::_animator);
  f("_playerMarkerFX", &DiceQuestPlayerMarkerView::_playerMarkerFX);
}

void DiceQuestPlayerMarkerView::PlayFX() { _playerMarkerFX->Play(); }

void RollingDiceView::Describe(Fields<RollingDiceView>& f) {
  f("_throwAnimator", &RollingDiceView::_throwAnimator);
  f("_hideAnimator", &RollingDiceView::_hideAnimator);
  f("_face", &RollingDiceView::_face);
  f("_faces", &RollingDiceView::_faces);
}

Task<> RollingDiceView::RollDice(int throwResult) {
  // Checked before anything moves, because ChangeFaces uses the result minus one as an index.
  if (throwResult < 1 || throwResult > FacesCount) {
    throw ArgumentOutOfRange("throwResult", "Throw result should be in range of dice faces count, but it was " +
                                                std::to_string(throwResult));
  }
  static constexpr const char* kThrows[] = {"Throw1", "Throw2", "Throw3"};
  _hideAnimator->SetEnabled(true);  // the last hiding has left it off
  _hideAnimator->Play("DiceInit");
  // The bound comes from the array, so another throw joins the draw by adding its name there.
  auto thrown = kThrows[Random().Next(0, int(std::size(kThrows)))];
  // The roll is over when both the animation and the faces are done. Both stop when this component
  // is destroyed, as no token is passed in.
  co_await WhenAll(TaskList(Common::TriggerAsync(_throwAnimator, thrown, Destroyed(), Common::Sample::Now),
                            ChangeFaces(throwResult)));
}

Task<> RollingDiceView::ChangeFaces(int throwResult) {
  constexpr double kFaceTime = 0.08;
  constexpr int kChanges = 8;  // the last hop begins then
  for (int i = kChanges; i > 0; --i) {
    // Counts down towards the result. For a 3 the indices are 4, 3, 2, 1, 0, 5, 4, 3, and after
    // the loop 2, which is the third face. The eight changes take 0.64 seconds, and _faces needs
    // its six pictures in order.
    _face->SetPicture(_faces[size_t((throwResult - 1 + i) % FacesCount)]);
    co_await Delay(kFaceTime, Destroyed());
  }
  _face->SetPicture(_faces[size_t(throwResult - 1)]);
}

Task<> RollingDiceView::HideDice() { return Common::TriggerAsync(_hideAnimator, "DiceHide", Destroyed()); }

void DiceQuestBoardView::Place::Describe(Fields<Place>& f) {
  f("Position", &Place::Position);
  f("Look", &Place::Look);
}

// BoardTiles isn't among these fields, so describing the board doesn't fill it.
void DiceQuestBoardView::Describe(Fields<DiceQuestBoardView>& f) {
  f("_rollingDiceView", &DiceQuestBoardView::RollingDice);
  f("_playerMarkerView", &DiceQuestBoardView::PlayerMarkerView);
  f("_tilesRoot", &DiceQuestBoardView::TilesRoot);
  f("_places", &DiceQuestBoardView::Places);
  f("_centralObjects", &DiceQuestBoardView::_centralObjects);
  f("_lapsSign", &DiceQuestBoardView::LapsSign);
  f("_rootDynamicView", &DiceQuestBoardView::RootDynamicView);
}

// Each object is switched on or off, so the previous task's object goes too. A type without an
// entry leaves all of them off.
void DiceQuestBoardView::SetTaskData(DiceQuestTaskType taskType) {
  for (auto& [type, object] : _centralObjects) object->SetActive(type == taskType);
}

}  // namespace Features::DiceQuest
