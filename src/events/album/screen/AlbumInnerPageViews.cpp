#include "events/album/screen/AlbumInnerPageViews.h"

#include "base/FrameLoop.h"
#include "base/WhenAll.h"
#include "common/animation/AnimatorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "presentation/graphics/Shine.h"

namespace Features::Collectibles::Album {

void AlbumFadedChangeView::Describe(Fields<AlbumFadedChangeView>& f) {
  f("_animator", &AlbumFadedChangeView::_animator);
  f.Raises<&AlbumFadedChangeView::OnChanged>("OnChanged", "Change", 0.5f);
  f.Raises<&AlbumFadedChangeView::OnChanged>("OnChanged", "Preview", 0);
}

Task<> AlbumFadedChangeView::Animate(bool isPreview, std::function<void()> changeContent, CancellationToken token) {
  auto keep = Self(this);
  _changeContent = std::move(changeContent);
  co_await Common::TriggerAsync(_animator, isPreview ? "Preview" : "Change", std::move(token));
  OnChanged();  // for a motion that doesn't call it
}

void AlbumFadedChangeView::OnChanged() {
  if (auto change = std::exchange(_changeContent, nullptr)) change();
}

void AlbumCardView::Describe(Fields<AlbumCardView>& f) {
  f("_frame", &AlbumCardView::_frame);
  f("_cardGraphic", &AlbumCardView::_cardGraphic);
  f("_frames", &AlbumCardView::_frames);
  f("_newLabel", &AlbumCardView::_newLabel);
  f("_cardName", &AlbumCardView::_cardName);
  f("_nameColor", &AlbumCardView::_nameColor);
  f("_missingNameColor", &AlbumCardView::_missingNameColor);
  f("_rarityPoints", &AlbumCardView::_rarityPoints);
  f("_rarityPoint", &AlbumCardView::_rarityPoint);
  f("_missingRarityPoint", &AlbumCardView::_missingRarityPoint);
  f("_fadedChangeView", &AlbumCardView::_fadedChangeView);
  f("_shinyGraphicAnimator", &AlbumCardView::_shinyGraphicAnimator);
}

void AlbumCardView::InitView(const AlbumCardViewData& data) {
  auto& card = data.Card;
  _isOwned = card.Amount > 0;
  _shinyGraphicAnimator->SetEnabled(false);
  if (!_frames.empty()) {
    _frame->SetPicture(_frames[_isOwned ? size_t(std::clamp(card.Rarity, 1, int(_frames.size()) - 1)) : 0]);
  }
  _cardGraphic->SetPicture(data.Picture);
  _cardGraphic->Owner().SetActive(_isOwned);
  _newLabel->SetActive(card.IsNewCard);
  _cardName->Set(card.Name);
  _cardName->SetColor(_isOwned ? _nameColor : _missingNameColor);
  for (size_t i = 0; i < _rarityPoints.size(); ++i) {
    _rarityPoints[i]->Owner().SetActive(int(i) < card.Rarity);
    _rarityPoints[i]->SetPicture(_isOwned ? _rarityPoint : _missingRarityPoint);
  }
}

void AlbumCardView::PlayShiny() const { _shinyGraphicAnimator->SetEnabled(_isOwned); }

void AlbumInnerPagePopupView::Describe(Fields<AlbumInnerPagePopupView>& f) {
  f.Base<ClosableWindow>();
  f("_rightArrowButton", &AlbumInnerPagePopupView::_rightArrowButton);
  f("_leftArrowButton", &AlbumInnerPagePopupView::_leftArrowButton);
  f("_setView", &AlbumInnerPagePopupView::_setView);
  f("_setChange", &AlbumInnerPagePopupView::_setChange);
  f("_prizeChange", &AlbumInnerPagePopupView::_prizeChange);
  f("_prize", &AlbumInnerPagePopupView::_prize);
  f("_prizeOffered", &AlbumInnerPagePopupView::_prizeOffered);
  f("_prizeWon", &AlbumInnerPagePopupView::_prizeWon);
  f("_starParticles", &AlbumInnerPagePopupView::_starParticles);
  f("_creditsText", &AlbumInnerPagePopupView::_creditsText);
  f("_counter", &AlbumInnerPagePopupView::_counter);
  f("_albumCardViews", &AlbumInnerPagePopupView::_albumCardViews);
  f("_cardAnimationStepInterval", &AlbumInnerPagePopupView::_cardAnimationStepInterval);
}

void AlbumInnerPagePopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_rightArrowButton, RightArrowClicked);
  Bind(_leftArrowButton, LeftArrowClicked);
}

static Task<> AnimateAfter(float seconds, Link<AlbumFadedChangeView> part, bool isPreview, std::function<void()> change,
                           CancellationToken token) {
  if (seconds > 0) co_await Delay(seconds, token);
  if (part) co_await part->Animate(isPreview, std::move(change), token);
}

Task<> AlbumInnerPagePopupView::ShowPage(AlbumSetDetailsData data, CancellationToken token) {
  auto keep = Self(this);
  token = GetLinkedToken(token, Destroyed());
  int place = data.Set.Set.Index + 1;
  _leftArrowButton->Owner().SetActive(place > 1);
  _rightArrowButton->Owner().SetActive(place < data.SetsAmount);

  std::vector<Task<>> changes;
  for (size_t i = 0; i < _albumCardViews.size(); ++i) {
    auto& view = _albumCardViews[i];
    view->Owner().SetActive(i < data.Cards.size());
    if (i >= data.Cards.size()) continue;
    changes.push_back(AnimateAfter(
        float(i) * _cardAnimationStepInterval, view->FadedChangeView(), data.NeedPreview,
        [view, card = data.Cards[i]] { view->InitView(card); }, token));
  }
  float prizeDelay = data.NeedPreview ? 0 : _cardAnimationStepInterval * float(changes.size() / 2);
  auto showPrize = [this, place, last = data.SetsAmount, credits = CreditsOf(data.Set.Set.Rewards),
                    isWon = data.Set.Set.IsCompleted()] {
    _prizeOffered->SetActive(!isWon);
    _prizeWon->SetActive(isWon);
    _counter->Set(std::to_string(place) + "/" + std::to_string(last));
    _creditsText->Set(Common::ScientificNotation::SetScientificNotationString(credits));
    _starParticles->Clear();
    _starParticles->Play();
  };
  changes.push_back(AnimateAfter(prizeDelay, _prizeChange, data.NeedPreview, showPrize, token));
  auto showSet = [this, set = data.Set] { _setView->InitView(set); };
  changes.push_back(AnimateAfter(0, _setChange, data.NeedPreview, showSet, token));
  co_await WhenAll(std::move(changes));
  for (auto& view : _albumCardViews) view->PlayShiny();
}

}  // namespace Features::Collectibles::Album
