#include "playfield/views/finish/LeaveViews.h"

#include "engine/ui/Button.h"
#include "farm/glade/api/GladeTerms.h"
#include "presentation/localization/LocalizedText.h"

namespace Features::Playfield::Views {

void FinishLevel::FinishLevelWithLooseView::Describe(Fields<FinishLevelWithLooseView>& f) {
  f.Base<FinishLevelBaseView>();
  f("_exitToMapButton", &FinishLevelWithLooseView::_exitToMapButton);
  f("_retryButton", &FinishLevelWithLooseView::_retryButton);
  f("_okButton", &FinishLevelWithLooseView::_okButton);
  f("_closeButton", &FinishLevelWithLooseView::_closeButton);
  f("_toMapAndRetryButtonBtnGO", &FinishLevelWithLooseView::_toMapAndRetryButtonBtnGO);
  f("_okOnlyBtnGO", &FinishLevelWithLooseView::_okOnlyBtnGO);
  f("_subTitle", &FinishLevelWithLooseView::_subTitle);
}
void FinishLevel::FinishLevelWithLooseView::OnCreated() {
  FinishLevelBaseView::OnCreated();
  auto raise = [this](Engine::Button& button, Event<>& event) {
    _clicks.push_back(button.Clicked.Subscribe(this, [&event] { event(); }));
  };
  raise(*_exitToMapButton, OnExitToMap);
  raise(*_closeButton, OnExitToMap);
  raise(*_retryButton, OnRetry);
  raise(*_okButton, OnOk);
}
void FinishLevel::FinishLevelWithLooseView::InitOnlyOkButton(bool active) {
  _okOnlyBtnGO->SetActive(active);
  _toMapAndRetryButtonBtnGO->SetActive(!active);
}
void FinishLevel::FinishLevelWithLooseView::InitForGlade() {
  namespace Terms = Common::Localization::GoldenGlade;
  _subTitle->Get<Common::LocalizedText>()->SetTerm(Terms::LosePopupRemoveAllCards);
  _exitToMapButton->Owner().GetBelow<Common::LocalizedText>()->SetTerm(Terms::BtnToMap);
}

void ProposeFinishLevelView::Describe(Fields<ProposeFinishLevelView>& f) {
  f("_subView", &ProposeFinishLevelView::_subView);
  f("_endLevelButton", &ProposeFinishLevelView::_endLevelButton);
}
void ProposeFinishLevelView::OnCreated() { Bind(_endLevelButton, OnLevelQuit); }

void Plus5View::Describe(Fields<Plus5View>& f) {
  f("_subView", &Plus5View::_subView);
  f("_spriteRenderer", &Plus5View::_spriteRenderer);
  f("_mode1", &Plus5View::_mode1);
  f("_mode2", &Plus5View::_mode2);
  f("_mode3", &Plus5View::_mode3);
}
bool Plus5View::ShowMode(Common::GamePriceMode mode) {
  const Engine::Sprite* byMode[] = {&_mode1, &_mode2, &_mode3};
  bool isKnown = size_t(mode) < std::size(byMode);
  _spriteRenderer->SetPicture(*byMode[isKnown ? size_t(mode) : 0]);
  return isKnown;
}
void Plus5View::OnCreated() {
  _shown = _subView->ShowStarted.Subscribe(this, [this] { OnShow(); });
}

}  // namespace Features::Playfield::Views
