/*
 * Moves a changer's frame and arrows between their card and another parent, and fades them. Setup
 * remembers the card and the first parent and has to come before the fades. A fade-in puts the
 * node back there, while a fade-out detaches it first and brings it home, inactive, at the end.
 * The card's shadow follows: grown when the node is put on the card active, and back to nothing
 * otherwise.
 */
#include "playfield/views/obstacles/ValueChangerView.h"

#include "base/WhenAll.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "playfield/views/cards/CardParts.h"
#include "playfield/views/cards/CardView.h"
#include "presentation/graphics/CanvasSpriteRenderer.h"

namespace Features::Playfield::Views {

using Engine::Ease;
using Engine::vec3;

void ValueChangerView::Describe(Fields<ValueChangerView>& f) {
  f("_obstacles", &ValueChangerView::_obstacles);
  f("_obstacleViewSortingGroup", &ValueChangerView::_obstacleViewSortingGroup);
  f("_backgroundCanvasGroup", &ValueChangerView::_backgroundCanvasGroup);
  f("_valueChangerBackground", &ValueChangerView::_valueChangerBackground).In("_obstacles");
  f("_backgroundCountingDown", &ValueChangerView::_backgroundCountingDown);
  f("_nonScalableValueChangerFrameView", &ValueChangerView::_nonScalableValueChangerFrameView);
  f("_particlesViewSortingGroup", &ValueChangerView::_particlesViewSortingGroup);
  f("_arrowsCanvasGroup", &ValueChangerView::_arrowsCanvasGroup);
  f("_valueChangerArrowsImage", &ValueChangerView::_valueChangerArrowsImage);
  f("_valueChangerArrowsRedMaterial", &ValueChangerView::_valueChangerArrowsRedMaterial);
  f("_valueChangerArrowsBlackMaterial", &ValueChangerView::_valueChangerArrowsBlackMaterial);
  f("_nonScalableValueChangerArrowsView", &ValueChangerView::_nonScalableValueChangerArrowsView);
}

void ValueChangerView::Setup(CardView& card) {
  // _card and _parent are needed by PutOnCard below, which hangs the node under the one and
  // changes the shadow of the other.
  _card = card;
  _parent = Owner().Parent();
  _nonScalableValueChangerFrameView->SetUp(card.Owner());
  _nonScalableValueChangerArrowsView->SetUp(card.Owner());
  PutOnCard(true);
}

void ValueChangerView::SetupView(bool isRed, bool countsDown, float phase) {
  constexpr float kArrows = 3;  // seen at once
  auto& arrows = *_valueChangerArrowsImage;
  arrows.SetMaterial(isRed ? _valueChangerArrowsRedMaterial : _valueChangerArrowsBlackMaterial);
  // The first two numbers tile the texture, once across and three times down; the last two shift
  // it, so a phase of 0.5 moves the arrows by half a tile.
  arrows.Properties().Set(Engine::PropertyId("_MainTex_ST"), Engine::vec4(1, kArrows, 0, phase));
  arrows.MarkMoved();
  // The view as built suits counting up, so only counting down turns the arrows round and swaps
  // the frame's picture.
  if (!countsDown) return;
  arrows.Owner().SetEuler({0, 0, 180});
  _valueChangerBackground->SetPicture(_backgroundCountingDown);
}

void ValueChangerView::GrowShadow(bool isGrown) {
  // The shadow grows by what the outline is larger than this node: 220 by 320 around 200 by 300
  // gives 20 by 20.
  _card->GrowShadow(isGrown ? _obstacles->Size() - Owner().Size() : Engine::vec2(0));
}

// FadeOut may have left the node under another parent, so position, turn and scale are all reset
// after it is hung back.
void ValueChangerView::PutOnCard(bool isActive) {
  auto& node = Owner();
  node.SetParent(*_parent, Engine::Keep::LocalPlace);
  node.SetPosition(vec3(0));
  node.SetEuler(vec3(0));
  node.SetScale(vec3(1));
  node.SetActive(isActive);
  GrowShadow(isActive);
}

// Frame and arrows fade side by side, and the task ends when both have. Older tweens on the groups
// are killed first, so that they don't pull the alpha the other way.
Task<> ValueChangerView::Fade(float alpha, float duration, Ease ease, CancellationToken token) {
  std::vector<Task<>> fading;
  for (auto& group : {_backgroundCanvasGroup, _arrowsCanvasGroup}) {
    KillTweens(*group);
    fading.push_back(FadeTo(*group, alpha, duration).By(ease).Await(token, Engine::OnCancel::KillAndEnd));
  }
  return WhenAll(std::move(fading));
}

Task<> ValueChangerView::FadeIn(float duration, CancellationToken token) {
  // Makes a fade-out that is still waiting out of date, or its end would hide the changer just
  // shown.
  ++_fades;
  PutOnCard(true);
  _valueChangerBackground->SetEnabled(true);
  return Fade(1, duration, Ease::InOutSine, token);
}

Task<> ValueChangerView::FadeOut(Engine::Link<Engine::Node> parent, float duration, CancellationToken token) {
  int mine = ++_fades;
  Owner().SetParent(*parent);
  _valueChangerBackground->SetEnabled(false);
  GrowShadow(false);
  co_await Fade(0, duration, Ease::Unset, token);
  // If this fade took number 1 and a FadeIn has since made it 2, the node belongs to the newer
  // fade and is left alone.
  if (mine == _fades) PutOnCard(false);
}

}  // namespace Features::Playfield::Views
