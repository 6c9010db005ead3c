#include "events/album/screen/AlbumViews.h"

#include "common/animation/DirectorTasks.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/graphics/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"

namespace Features::Collectibles::Album {

void AlbumSetRibbon::Describe(Fields<AlbumSetRibbon>& f) {
  f("Picture", &AlbumSetRibbon::Picture);
  f("Outline", &AlbumSetRibbon::Outline);
}

void AlbumSetBaseView::Describe(Fields<AlbumSetBaseView>& f) {
  f("_setImage", &AlbumSetBaseView::_setImage);
  f("_ribbonImage", &AlbumSetBaseView::_ribbonImage);
  f("_progressSlider", &AlbumSetBaseView::_progressSlider);
  f("_completedHoop", &AlbumSetBaseView::_completedHoop);
  f("_completedText", &AlbumSetBaseView::_completedText);
  f("_setProgress", &AlbumSetBaseView::_setProgress);
  f("_setName", &AlbumSetBaseView::_setName);
  f("_ribbons", &AlbumSetBaseView::_ribbons);
}

void AlbumSetBaseView::InitView(const AlbumSetViewData& data) {
  constexpr float kOutlineWidth = 0.08f;
  auto& set = data.Set;
  _setImage->SetPicture(data.Picture);
  _setName->Set(set.Name);
  if (!_ribbons.empty()) {
    auto& ribbon = _ribbons[size_t(set.Index) % _ribbons.size()];
    _ribbonImage->SetPicture(ribbon.Picture);
    _setName->SetOutline(kOutlineWidth, ribbon.Outline);
  }
  _setProgress->Set(std::to_string(set.CollectedCards) + "/" + std::to_string(set.TotalCards));
  _progressSlider->SetValueSilently(set.TotalCards ? float(set.CollectedCards) / float(set.TotalCards) : 0);
  _setProgress->Owner().SetActive(!set.IsCompleted());
  _progressSlider->Owner().SetActive(!set.IsCompleted());
  _completedText->SetActive(set.IsCompleted());
  _completedHoop->SetActive(set.IsCompleted());
}

void AlbumMainScreenSetView::Describe(Fields<AlbumMainScreenSetView>& f) {
  f.Base<AlbumSetBaseView>();
  f("_button", &AlbumMainScreenSetView::_button);
  f("_newLabel", &AlbumMainScreenSetView::_newLabel);
  f("_completedLabel", &AlbumMainScreenSetView::_completedLabel);
}

void AlbumMainScreenSetView::OnCreated() {
  Bind(_button, [this] { Clicked(_setId); });
}

void AlbumMainScreenSetView::InitView(const AlbumSetViewData& data) {
  _setId = data.Set.Id;
  SetNewLabel(data.Set.HasNewCards);
  _completedLabel->SetActive(data.Set.IsCompleted());
  AlbumSetBaseView::InitView(data);
}

bool AlbumMainScreenSetView::IsNewLabelEnabled() const { return Owner().IsActive() && _newLabel->IsActive(); }
void AlbumMainScreenSetView::SetNewLabel(bool isNew) { _newLabel->SetActive(isNew); }

void AlbumCanvas::Describe(Fields<AlbumCanvas>& f) {
  f("_exitButton", &AlbumCanvas::_exitButton);
  f("_infoButton", &AlbumCanvas::_infoButton);
  f("_getPacksButton", &AlbumCanvas::_getPacksButton);
  f("_crownCenterButton", &AlbumCanvas::_crownCenterButton);
  f("_albumContainerTransform", &AlbumCanvas::_albumContainerTransform);
  f("_lobbyContainer", &AlbumCanvas::_lobbyContainer);
  f("_grandPrize", &AlbumCanvas::_grandPrize);
  f("_grandPrizeOffered", &AlbumCanvas::_grandPrizeOffered);
  f("_grandPrizeWon", &AlbumCanvas::_grandPrizeWon);
  f("_animator", &AlbumCanvas::Animator);
  f("_canvasGroup", &AlbumCanvas::_canvasGroup);
  f("_creditsText", &AlbumCanvas::_creditsText);
  f("_crownsButtonText", &AlbumCanvas::_crownsButtonText);
  f("_albumSetViews", &AlbumCanvas::_albumSetViews);
}

void AlbumCanvas::OnCreated() {
  Bind(_exitButton, ExitButtonClicked);
  Bind(_infoButton, InfoButtonClicked);
  Bind(_getPacksButton, GetPacksButtonClicked);
  Bind(_crownCenterButton, CrownCenterButtonClicked);
  for (auto& set : _albumSetViews)
    _setClicks.push_back(set->Clicked.Subscribe(this, [this](const std::string& setId) { SetClicked(setId); }));
}

void AlbumCanvas::SetUICamera(Engine::Camera& camera) { Owner().Get<Engine::Canvas>()->SetCamera(camera); }
void AlbumCanvas::SetVisible(bool isVisible) { _canvasGroup->SetAlpha(isVisible ? 1 : 0); }

void AlbumCanvas::SetAlbumGrandPrize(std::int64_t credits, bool isWon) {
  _grandPrizeOffered->SetActive(!isWon);
  _grandPrizeWon->SetActive(isWon);
  _creditsText->Set(Common::ScientificNotation::SetScientificNotationString(credits));
}

void AlbumCanvas::SetCrownsAmount(int crowns) {
  _crownsButtonText->Set(crowns > MaxCrownsToShow ? "+" + std::to_string(MaxCrownsToShow) : std::to_string(crowns));
}

void AlbumCanvas::InitSets(const std::vector<AlbumSetViewData>& sets) {
  for (size_t i = 0; i < _albumSetViews.size(); ++i) {
    auto& slot = *_albumSetViews[i];
    slot.Owner().SetActive(i < sets.size());
    if (i < sets.size()) slot.InitView(sets[i]);
  }
}

void AlbumCanvas::RefreshSetView(const AlbumSetData& set) const {
  auto slot = std::ranges::find(_albumSetViews, set.Id, [](auto& view) { return view->SetId(); });
  if (slot != _albumSetViews.end()) (*slot)->SetNewLabel(set.HasNewCards);
}

AlbumMainScreenSetView* AlbumCanvas::GetFirstUnseenSet() const {
  auto slot = std::ranges::find_if(_albumSetViews, [](auto& view) { return view->IsNewLabelEnabled(); });
  return slot == _albumSetViews.end() ? nullptr : slot->Get();
}

void AlbumLobbyView::Describe(Fields<AlbumLobbyView>& f) {
  f("_cat", &AlbumLobbyView::_cat);
  f("_playableDirector", &AlbumLobbyView::_playableDirector);
}

void AlbumLobbyView::ToggleCatAnimation(bool isEnabled) const { _cat->SetEnabled(isEnabled); }

Task<> AlbumLobbyView::PlayIntroAnimation(Link<Engine::Animator> screen, CancellationToken token) {
  return Common::PlayAsync(_playableDirector, {{"PopupAnimationTrack", screen->OwnerLink()}}, std::move(token));
}

}  // namespace Features::Collectibles::Album
