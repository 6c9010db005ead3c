/*
 * Loads the gems meter when it is needed, places it below the screen's node and shows or hides it
 * on events. _isWanted keeps the latest wish while the loading is under way, and showing waits for
 * one shared loading, so a controller makes a single meter. Each change of visibility goes to the
 * notifier as well as to the view.
 */
#include "presentation/finance/GemsMeter.h"

#include "base/Disposables.h"
#include "base/Fields.h"
#include "common/numbers/ScientificNotation.h"
#include "engine/motion/Animator.h"
#include "engine/scene/LinkFields.h"
#include "engine/text/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/audio/AudioComponents.h"

namespace Common {

void GemsMeterView::Describe(Fields<GemsMeterView>& f) {
  f.Base<TransactionMeter>();
  f("_rootTransform", &GemsMeterView::_rootTransform);
  f("_gemsCountText", &GemsMeterView::_gemsCountText).In("_rootTransform");
  f("_particleTarget", &GemsMeterView::_particleTarget).In("_rootTransform");
  f("_gemsIncrementAudio", &GemsMeterView::_gemsIncrementAudio);
  f("_animator", &GemsMeterView::_animator);
  f("_rootCanvasGroup", &GemsMeterView::_rootCanvasGroup);
}

void GemsMeterView::Show() {
  // Starts transparent, so the meter isn't seen at full strength before the triggered animation
  // takes over.
  _rootCanvasGroup->SetAlpha(0);
  _animator->SetTrigger("ShowGemsMeter");
}

void GemsMeterView::SetAmount(std::int64_t amount) {
  _gemsCountText->Set(ScientificNotation::SetScientificNotationString(amount));
}

void GemsMeterView::PlayAudio() { _gemsIncrementAudio->Play(); }

Ref<IDisposable> GemsMeterViewModel::SetView(GemsMeterView& view) {
  _view = view;
  return std::make_shared<Disposable>([self = Self(this), set = _view] {
    // Leaves a view alone that was set after this one.
    if (self->_view.Get() == set.Get()) self->_view = {};
  });
}

void GemsMeterViewModel::Show() const {
  if (_view) _view->Show();
}

void GemsMeterViewModel::SetGemsMeterVisible(bool isVisible) const {
  if (_view) _view->SetGemsMeterVisible(isVisible);
}

Task<> GemsMeterController::OnInitialize(Args args, CancellationToken) {
  Resources().Attach(_use.Assets);
  _arguments = args;
  // IsVisible counts only together with NeedToLoad; with the loading put off, the meter starts
  // hidden until a ShowGemsMeterEvent.
  _isWanted = _arguments.IsVisible && _arguments.NeedToLoad;
  if (_arguments.NeedToLoad) co_await LoadOnce();
  SetVisibility(_isWanted);  // the notifier may still say what the former screen told it
}

Task<> GemsMeterController::OnStop(bool) {
  if (_gemsMeterView) _gemsMeterView->StopAudio();
  return {};
}

bool GemsMeterController::HandleEvent(const ControllerEvent& event) {
  if (event.As<ShowGemsMeterEvent>()) {
    // The handler can't wait, so loading and showing go on after it has returned.
    ShowGemsMeter().Forget();
  } else if (event.As<HideGemsMeterEvent>()) {
    SetVisibility(_isWanted = false);
  } else {
    return false;
  }
  return true;
}

Task<> GemsMeterController::Load() {
  auto token = GetCancellationToken();
  auto meter = co_await _use.Assets->LoadAsync<GemsMeterView>("GemsMeter", token);
  // Stops here if the controller was cancelled during the loading, before a node is made that
  // would need cleaning up.
  token.ThrowIfCancelled();
  auto& view = meter.MakeUnder(*_arguments.Parent);
  // Hidden at first, because the particles are still to be prepared; SetVisibility decides later.
  view.SetGemsMeterVisible(false);
  _gemsMeterView = view;
  // The node may already have gone with its parent, hence the link and the check.
  Resources().Attach([node = view.OwnerLink()] {
    if (node) node->Destroy();
  });
  Resources().Attach(_use.Model->SetView(view));
  Resources().Attach(_use.Transactions->AddTransactionMeter(RewardSkuId::Gems, view));
  co_await _use.Particles->Initialize(_use.Assets, "GemsParticlesEffectDefault", RewardSkuId::Gems, view.OwnerLink(),
                                      1);
}

Task<> GemsMeterController::LoadOnce() {
  // The first caller starts the loading and later ones wait for the same task.
  if (!_loading) _loading.emplace(Load());
  co_await *_loading;
}

Task<> GemsMeterController::ShowGemsMeter() {
  _isWanted = true;
  co_await LoadOnce();
  // A hide event may have come during the wait and then wins over this older request.
  if (!_isWanted || !_gemsMeterView) co_return;
  SetVisibility(true);
  _gemsMeterView->Show();
}

void GemsMeterController::SetVisibility(bool isVisible) {
  // The notifier is told even while there is no view yet.
  _use.Notifiers->Of(Meters::MeterViewNotifierId::Gems)->NotifyAboutVisibilityChange(isVisible);
  if (_gemsMeterView) _gemsMeterView->SetGemsMeterVisible(isVisible);
}

}  // namespace Common
