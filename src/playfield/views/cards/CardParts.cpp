#include "playfield/views/cards/CardParts.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/graphics/Shine.h"

namespace Features::Playfield::Views {
using Engine::vec2;
using Engine::vec3;

void CardFlashFadeView::Describe(Fields<CardFlashFadeView>& f) { f("_canvasGroup", &CardFlashFadeView::_canvasGroup); }
void CardFlashFadeView::SetToFadedIn() { _canvasGroup->SetAlpha(1); }
Task<> CardFlashFadeView::DoFadeOut(float duration, CancellationToken token) {
  _hasFlashed = true;
  Owner().SetActive(true);
  co_await FadeTo(*_canvasGroup, 0, duration).By(Engine::Ease::Linear).Await(token);
  Owner().SetActive(false);
}

void BaseCardShinyView::Describe(Fields<BaseCardShinyView>& f) {
  f("_shinyAnimator", &BaseCardShinyView::_shinyAnimator);
}
Task<> BaseCardShinyView::Play(float duration, CancellationToken token) {
  Owner().SetActive(true);
  auto property = _shinyAnimator->Property();
  property.Lifetime = duration;
  _shinyAnimator->SetProperty(std::move(property));
  co_await _shinyAnimator->PlayOnce(token);
  token.ThrowIfCancelled();
  Owner().SetActive(false);
}

void CardNonScalableView::SetUp(Engine::Node& targetParentTransform) {
  _targetParentTransform = targetParentTransform;
  _startScale = Owner().Scale();
}
void CardNonScalableView::OnLateUpdate() {
  if (_targetParentTransform) Owner().SetScale(_startScale / _targetParentTransform->Scale());
}

// ---- shadow

// Board units.
static constexpr float kPalestHeight = 600, kLargestHeight = 1200, kFurthestHeight = 400;
static constexpr vec2 kOffset(4, -4), kMoreWhenLifted(60, -80);
static constexpr float kMaxAlpha = 0.6f;

void CardShadowSpriteView::Describe(Fields<CardShadowSpriteView>& f) {
  f.Base<CanvasSpriteRenderer>();
  f("_target", &CardShadowSpriteView::_target);
}

void CardShadowSpriteView::OnLateUpdate() {
  if (!_target) return;
  Owner().SetScale(vec3(1 + std::clamp(_target->Position().z / kLargestHeight, 0.f, 1.f)));
  if (Owner().World() == _seenAt) return;
  _seenAt = Owner().World();
  MarkStale();
}

void CardShadowSpriteView::OnFill(Engine::MeshBuilder& mesh) {
  CanvasSpriteRenderer::OnFill(mesh);
  auto* canvas = Engine::Canvas::Around(Owner());
  if (!canvas) return;
  float table = canvas->Root().Owner().WorldPosition().z;
  float height = _target ? std::abs(_target->Position().z) : 0;
  float alpha = kMaxAlpha * (1 - std::clamp(height / kPalestHeight, 0.f, 1.f));
  auto color = Color();
  color.a *= alpha;
  for (auto& vertex : mesh.Vertices) {
    vec3 world = Owner().ToWorld(vertex.Position);
    float lifted = std::clamp(std::abs(world.z - table) / kFurthestHeight, 0.f, 1.f);
    vertex.Position = Owner().ToLocal(world + vec3(kOffset + kMoreWhenLifted * lifted, 0));
    vertex.Color = Engine::Pack(color);
  }
}

}  // namespace Features::Playfield::Views
