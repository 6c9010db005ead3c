#include "playfield/views/cards/CardView.h"

#include "base/WhenAll.h"
#include "common/animation/DravEase.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardTurning.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Features::Playfield::Views {
namespace DravEase = Common::DravEase;
using Engine::Ease;
using Engine::Sprite;
using Engine::vec3;
using Extension::RotateInRadLikeInDravSpaceXYZ;

static constexpr float kPi = std::numbers::pi_v<float>;

void CardView::Describe(Fields<CardView>& f) {
  f("_sortingGroup", &CardView::_sortingGroup);
  f("_boxCollider2D", &CardView::_boxCollider2D);
  f("_rootZ", &CardView::_rootZ);
  f("_rootXY", &CardView::_rootXY).In("_rootZ");
  f("_cardCanvasGroup", &CardView::_cardCanvasGroup).On("_rootXY");
  f("_cardShadow", &CardView::_cardShadow).In("_rootXY");
  f("_shadowCanvasGroup", &CardView::_shadowCanvasGroup).On("_cardShadow");
  f("_cardBack", &CardView::_cardBack).In("_rootXY");
  f("_cardBackImage", &CardView::_cardBackImage).On("_cardBack");
  f("_cardFront", &CardView::_cardFront).In("_rootXY");
  f("_cardFrontImage", &CardView::_cardFrontImage).In("_cardFront");
  f("_classicCardFrontComposite", &CardView::_classicCardFrontComposite).In("_cardFront");
  f("_cardLargeRankImage", &CardView::_cardLargeRankImage).In("_classicCardFrontComposite");
  f("_cardSmallRankImage", &CardView::_cardSmallRankImage).In("_classicCardFrontComposite");
  f("_cardSuitImage", &CardView::_cardSuitImage).In("_classicCardFrontComposite");
  f("_colorCardFrontComposite", &CardView::_colorCardFrontComposite).In("_cardFront");
  f("_colorCardFirstSuit", &CardView::_colorCardFirstSuit).In("_colorCardFrontComposite");
  f("_colorCardSecondSuit", &CardView::_colorCardSecondSuit).In("_colorCardFrontComposite");
  f("_cardFlashFadeView", &CardView::_cardFlashFadeView).In("_rootXY");
  f("_baseCardShinyView", &CardView::_baseCardShinyView).In("_rootXY");
  f("_ropePinPivotTransform", &CardView::_ropePinPivotTransform).In("_rootXY");
}

void CardView::OnCreated() { _showFront = _cardFront->IsActive(); }

void CardView::OnLateUpdate() {
  if (!_cam) return;
  vec3 forward(_rootXY->World()[2]), position = _rootXY->WorldPosition();
  if (forward == _rootXYforward && position == _rootXYposition) return;
  _rootXYforward = forward;
  _rootXYposition = position;
  SetCardFrontOrBack(Extension::CalculateAngleToCamera(_cam->Owner(), *_rootXY) >= 0);
}

void CardView::OnPointerDown(Engine::PointerEvent&) {
  if (auto click = OnClick) click();
}

// ---- pool

void CardView::BeforeSpawn() {
  Owner().SetActive(true);  // its last card may have been hidden
  _cardShadow->SetActive(true);
}

void CardView::AfterReturnToPool() {
  for (auto& object : std::exchange(_objectsToDeleteAfterReturnToPool, {})) {
    if (object) object->Destroy();
  }
  OnClick = nullptr;  // its card is gone
  GrowShadow({0, 0});
  _colorCardFrontComposite->SetActive(false);  // an empty front would show it again
  _fade.Cancel();
  _shadowCanvasGroup->SetAlpha(1);
  _cardCanvasGroup->SetAlpha(1);
}

std::function<bool()> CardView::NextVisibility() {
  return [view = Engine::Link<CardView>(*this), mine = ++_visibility] { return view && view->_visibility == mine; };
}

Engine::Node& CardView::NodeOf(Place place) const {
  switch (place) {
    case Place::Front: return *_cardFront;
    case Place::Back: return *_cardBack;
    case Place::Group: return _cardCanvasGroup->Owner();
    case Place::Card: break;
  }
  return Owner();
}

// ---- look

void CardView::SetInteractive(bool isInteractive) {
  _cardCanvasGroup->SetInteractable(isInteractive);
  _cardCanvasGroup->SetBlocksTouches(isInteractive);
  _boxCollider2D->SetEnabled(isInteractive);
}
void CardView::GrowShadow(Engine::vec2 growth) {
  _cardShadow->SetSize(_cardShadow->Size() + growth - std::exchange(_shadowGrowth, growth));
}

void CardView::SetSize(Engine::vec2 size) { Owner().SetSize(size); }
void CardView::SetCreationIndex(int index) {
  auto number = std::to_string(index);
  if (number.size() < 3) number.insert(0, 3 - number.size(), '0');
  Owner().SetName("BaseCard_" + number);
  _rootXY->SetName("RootXY_card_" + number);
}

void CardView::SetWholeFrontImage(const Sprite& front) {
  _cardFrontImage->SetPicture(front);
  _classicCardFrontComposite->SetActive(false);
  _colorCardFrontComposite->SetActive(false);
}
void CardView::SetClearClassicFrontImage(const Sprite& general) {
  _cardFrontImage->SetPicture(general);
  for (auto& image : {_cardLargeRankImage, _cardSmallRankImage, _cardSuitImage}) image->SetPicture({});
  _classicCardFrontComposite->SetActive(true);
}
void CardView::SetClassicFrontImage(const Sprite& general, const Sprite& rank, const Sprite& smallRank,
                                    const Sprite& suit) {
  _cardFrontImage->SetPicture(general);
  _cardLargeRankImage->SetPicture(rank);
  _cardSmallRankImage->SetPicture(smallRank);
  _cardSuitImage->SetPicture(suit);
  _classicCardFrontComposite->SetActive(true);
  _colorCardFrontComposite->SetActive(false);
}
void CardView::SetColorCardFrontImage(const Sprite& general, const Sprite& firstSuit, const Sprite& secondSuit) {
  _cardFrontImage->SetPicture(general);
  _colorCardFirstSuit->SetPicture(firstSuit);
  _colorCardSecondSuit->SetPicture(secondSuit);
  _colorCardFrontComposite->SetActive(true);
  _classicCardFrontComposite->SetActive(false);
}
std::vector<const Common::CanvasSpriteRenderer*> CardView::FrontPictures() const {
  std::vector<const Common::CanvasSpriteRenderer*> pictures{&*_cardFrontImage};
  for (auto& composite : {_classicCardFrontComposite, _colorCardFrontComposite}) {
    for (auto* picture : composite->AllBelow<Common::CanvasSpriteRenderer>(Engine::Search::ActiveOnly))
      pictures.push_back(picture);
  }
  return pictures;
}

void CardView::SetBackImage(const Sprite& back) { _cardBackImage->SetPicture(back); }
void CardView::SetCardFrontOrBack(bool showFront) {
  if (showFront == _showFront) return;
  _cardFront->SetActive(showFront);
  _cardBack->SetActive(!showFront);
  _showFront = showFront;
}

// ---- motion

Task<> CardView::TurnOver(CancellationToken token, float y, float duration) {
  vec3 from = _virtualRealAngle, middle(from.x, (from.y + y) / 2, from.z), to(from.x, y, from.z);
  float half = duration / 2;
  return WhenAll(
      TaskList(RotateInRadLikeInDravSpaceXYZ(*this, from, middle, half).By(Ease::InSine).Await(token),
               RotateInRadLikeInDravSpaceXYZ(*this, middle, to, half).By(Ease::OutSine).After(half).Await(token)));
}
Task<> CardView::ShowFrontAsync(CancellationToken token, float duration, float delay) {
  co_await Delay(delay, token);
  co_await TurnOver(token, 0, duration);
}
Task<> CardView::ShowBackAsync(CancellationToken token, float duration) { return TurnOver(token, -kPi, duration); }

Task<> CardView::ShakeCard(float duration, CancellationToken token) {
  auto& card = Owner();
  vec3 scale = card.Scale(), angle = _virtualRealAngle;
  float up = 0.6f * duration, down = 0.4f * duration, swing = 0.2f * duration;
  auto moves = TaskList(ScaleTo(card, 1.1f * scale, up).By(DravEase::INTERPOLATION_SMOOTHERSTEP_OUT).Await(token),
                        ScaleTo(card, scale, down).By(DravEase::INTERPOLATION_SMOOTHERSTEP_IN).After(up).Await(token));
  struct Swing {
    float Degrees;
    Ease By;
  };
  float from = 0, delay = 0;
  for (auto [degrees, ease] : {Swing{30, Ease::OutSine},
                               {-20, Ease::InOutSine},
                               {15, Ease::InOutSine},
                               {-10, Ease::InOutSine},
                               {0, Ease::InSine}}) {
    float to = degrees * kPi / 180;
    moves.push_back(RotateInRadLikeInDravSpaceXYZ(*this, angle + vec3(0, 0, from), angle + vec3(0, 0, to), swing)
                        .By(ease)
                        .After(delay)
                        .Await(token));
    from = to;
    delay += swing;
  }
  return WhenAll(std::move(moves));
}

Task<> CardView::ShakeUnplayableCard(CancellationToken token) {
  return Extension::ShakeAsUnplayable(Owner(), std::move(token));
}

Task<> CardView::ZoomInOutLilyCard(CancellationToken token, float duration) {
  for (float to : {0.9f, 1.f}) {  // not the card's own scale, which a shake may read meanwhile
    co_await ScaleTo(*_rootZ, to, duration / 2).By(DravEase::INTERPOLATION_SMOOTHERSTEP_OUT).Await(token);
  }
}

Task<> CardView::HideCardAsync(CancellationToken token, float duration) {
  return FadeTo(*_cardCanvasGroup, 0, duration).By(Ease::Linear).Await(token, Engine::OnCancel::CompleteAndEnd);
}

void CardView::Settle() {
  constexpr float kDuration = 0.14f;
  _rootZ->SetScale({1.06f, 0.94f, 1});
  ScaleTo(*_rootZ, 1, kDuration).By(Ease::OutSine);
}

void CardView::Fade(float cardAlpha, float cardSeconds, float shadowAlpha, float shadowSeconds) {
  _fade.Cancel();
  _fade = CancellationSource::Linked({Destroyed()});
  FadeTo(*_cardCanvasGroup, cardAlpha, cardSeconds).By(Ease::InOutSine).Await(_fade.Token()).Forget();
  FadeTo(*_shadowCanvasGroup, shadowAlpha, std::clamp(shadowSeconds, 0.f, AnimConfig::ShadowFadeDuration))
      .By(DravEase::SmootherstepInOut)
      .Await(_fade.Token())
      .Forget();
}
void CardView::SetVisible(float duration) { Fade(1, duration, 1, 1 - _shadowCanvasGroup->Alpha()); }
void CardView::SetSemiVisible(float cardAlpha, float shadowAlpha) {
  Fade(cardAlpha, AnimConfig::CardFadeDuration, shadowAlpha, _shadowCanvasGroup->Alpha() - shadowAlpha);
}

}  // namespace Features::Playfield::Views
