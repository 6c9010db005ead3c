/*
 * Builds the challenge meter with one slot for each wanted card and keeps it in step with the
 * progress index. The slots are loaded and filled in OnInitialize, and Initialize then puts the
 * meter on the play field. From there one reactive system shows it during the intro and another
 * passes on the progress. Both use the meter without a check, so it must be there before they run.
 */
#include "playfield/hooks/glade/ChallengeViewSystems.h"

#include "ecs/components/LevelViews.h"
#include "ecs/components/MetaFeatures.h"
#include "playfield/data/PlayfieldStates.h"

namespace Features::Playfield::GoldenGlade::View {

std::string GetFaceName(const Data::Cards::CardValue& wanted) {
  using enum Data::Cards::CardSuitColorType;
  static constexpr std::array kSuits{"clubs", "diamonds", "hearts", "spades"};
  static constexpr std::array kFaces{"A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"};
  // The enum value is the index, so the names must keep the order of the enum. NONE lies outside
  // the array and goes on to the face.
  if (auto suit = size_t(wanted.CardSuit); suit < kSuits.size()) return std::string("glade_meter_suit_") + kSuits[suit];
  auto face = size_t(wanted.CardFace);
  if (face >= kFaces.size()) return {};
  // A face without a colour takes the wild picture: a ten alone gives glade_meter_face_wild_10.
  auto* color = wanted.CardColor == BLACK ? "black_" : wanted.CardColor == RED ? "red_" : "wild_";
  return std::string("glade_meter_face_") + color + kFaces[face];
}

std::string GetColorName(const Data::Cards::CardValue& wanted) {
  switch (wanted.CardColor) {
    using enum Data::Cards::CardSuitColorType;
    case BLACK: return "glade_meter_color_black";
    case RED: return "glade_meter_color_red";
    case WILD: return "glade_meter_color_anycolor";
    // Unlike the face, a card that names no colour gets no colour picture at all.
    default: return {};
  }
}

Task<> InitializeGoldenGladeMeterViewSystem::OnInitialize(CancellationToken token) {
  // A copy of its own, which stays valid while the loads below suspend this coroutine.
  auto challenge = *_deal->Challenge;
  auto slot = co_await Assets().LoadAsync<Views::GoldenGladeMeterElementView>("ChallengeSlot", token);
  // Among the other meters, with which it fades at the end.
  auto meter =
      co_await OpenView<Views::GoldenGladeMeterView>("GoldenGladeMeterView", _canvas->MenuButtonView().Parent(), token);
  _meter = *meter;
  _meter->SetStreak(challenge.ChallengeType == Data::Challange::ChallengeType::STREAK);
  for (auto& wanted : challenge.CardValues) {
    auto face = co_await GetSprite(GetFaceName(wanted), token);
    auto color = co_await GetSprite(GetColorName(wanted), token);
    auto& made = slot.MakeUnder(_meter->ChallengePanel());
    // Every slot but the last has an arrow. Addresses are compared, not values, since the same
    // card may be wanted twice, as in red, red. The loop must therefore go by reference.
    made.SetChallengeImage(face, color, &wanted != &challenge.CardValues.back());
    _meter->AddChallengeCard(made);
  }
}

Task<Engine::Sprite> InitializeGoldenGladeMeterViewSystem::GetSprite(std::string name, CancellationToken token) {
  // An empty sprite makes the slot switch that image off, so nothing is loaded for it.
  if (name.empty()) co_return {};
  co_return co_await Assets().LoadAsync<Engine::Sprite>("GoldenGladeMeter[" + name + "]", token);
}

void InitializeGoldenGladeMeterViewSystem::Initialize() { _playField->ReplaceGoldenGladeMeterView(_meter); }

UnfoldGoldenGladeViewSystem::UnfoldGoldenGladeViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(playField, {PlayFieldMatcher::AllOf(PlayFieldMatcher::PlayFieldUnfold).Added()}),
      _playField(playField) {}

// Each new unfold state wakes this system, but only one of them may show the meter.
bool UnfoldGoldenGladeViewSystem::Filter(PlayFieldEntity& entity) {
  return entity.hasPlayFieldUnfold() &&
         entity.playFieldUnfold().CurrentUnfoldState == Data::PlayFieldUnfoldState::FinalizeStackUnfold;
}

void UnfoldGoldenGladeViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  _playField->goldenGladeMeterView().Value->ShowGladeMeter();
}

GoldenGladeMeterUpdateViewSystem::GoldenGladeMeterUpdateViewSystem(Ref<PlayFieldContext> playField)
    : ReactiveEcsSystemController(
          playField, {PlayFieldMatcher::AllOf(PlayFieldMatcher::GoldenGladeChallengeProgressIndex).Added()}),
      _playField(playField) {}

// Reads the current index rather than the entities, so several changes handled together show only
// their final value.
void GoldenGladeMeterUpdateViewSystem::Execute(EntitySpan<PlayFieldEntity>) {
  _playField->goldenGladeMeterView().Value->UpdateChallenges(_playField->goldenGladeChallengeProgressIndex().Value);
}

}  // namespace Features::Playfield::GoldenGlade::View
