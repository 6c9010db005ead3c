#include "events/contests/api/ChangeNamePopup.h"

#include "base/Timeout.h"
#include "common/texts/StringFormat.h"
#include "engine/scene/LinkFields.h"
#include "events/contests/api/ContestTerms.h"
#include "presentation/localization/Terms.h"

namespace Common::Contests {

// ---- the view

void ChangeNamePopupView::Describe(Fields<ChangeNamePopupView>& f) {
  f.Base<ClosableWindow>();
  f("_errorAnimation", &ChangeNamePopupView::_errorAnimation);
  f("_inputField", &ChangeNamePopupView::_inputField);
  f("_okButton", &ChangeNamePopupView::_okButton);
  f("_closeButtonHolder", &ChangeNamePopupView::_closeButtonHolder);
}

void ChangeNamePopupView::OnCreated() {
  ClosableWindow::OnCreated();
  Bind(_okButton, OkClicked);
  _typed = _inputField->Changed.Subscribe(this, [this](const std::string& text) {
    if (auto capitals = MakeCapitalizeWords(text); capitals != text) {
      int caret = _inputField->Caret();
      _inputField->SetContentSilently(capitals);
      _inputField->SetCaret(caret);
    }
  });
}

void ChangeNamePopupView::SetCloseButtonEnabled(bool isEnabled) { _closeButtonHolder->SetActive(isEnabled); }

void ChangeNamePopupView::SetText(const std::string& text) {
  _inputField->SetContentSilently(MakeCapitalizeWords(text));
  _inputField->MoveCaretToEnd();
}

// ---- its controller

void ChangeNamePopupController::InjectBase(Ref<IAssetProvider> assets, Ref<IUserProfileServiceWrapper> profile,
                                           Factory<NativePopupController> notices) {
  OpensViews::InjectBase(std::move(assets));
  _profile = std::move(profile);
  _notices = std::move(notices);
}

std::string ChangeNamePopupController::PlayerName() const {
  auto& profile = Profile();
  return profile.ContestPlayerName.empty() ? profile.FirstName : profile.ContestPlayerName;
}

Task<> ChangeNamePopupController::OnInitialize(ChangeNamePopupControllerPayload payload, CancellationToken token) {
  _view = co_await OpenView<ChangeNamePopupView>(ChangeNamePopupKeyBase(), PopupParent(), token);
  _view->SetText(PlayerName());
  _view->SetCloseButtonEnabled(payload.IsCloseButtonEnabled);
  Listen(_view->OkClicked, &ChangeNamePopupController::TryUpdatePlayerName);
  _canClose = payload.IsCloseButtonEnabled;
  if (_canClose) Listen(_view->OnClose, [this] { _isWorkDone = true; });
}

Task<> ChangeNamePopupController::Running(CancellationToken token) {
  co_await _view->Show();
  if (!_isWorkDone) _view->SelectInputField();
  co_await WaitUntil([this] { return _isWorkDone; }, token);
}

Task<> ChangeNamePopupController::OnStop(bool isForced) {
  if (_view) co_await _view->Hide(isForced);
  co_await Controller::OnStop(isForced);
}

bool ChangeNamePopupController::HandleEvent(const ControllerEvent& event) {
  if (!event.As<ChangeNameBackKeyEvent>()) return Controller::HandleEvent(event);
  if (_canClose) _isWorkDone = true;
  return true;
}

void ChangeNamePopupController::TryUpdatePlayerName() {
  auto& name = _view->GetEnteredName();
  if (_isSending || _isWorkDone) return;
  if (name.empty()) {
    _view->PlayErrorAnimation();
    _view->SelectInputField();
  } else if (IsContainingSpacesOnly(name) || IsContainingSwearWord(name)) {
    _view->SetText("");
  } else {
    UpdateUserName().Forget();
  }
}

/// The popup also closes when the service has refused the name: it may have no other way out.
Task<> ChangeNamePopupController::UpdateUserName() {
  _isSending = true;
  auto entered = _view->GetEnteredName(), former = Profile().ContestPlayerName;
  try {
    co_await WithTimeout(_profile->UpdateUserProfile(entered));
  } catch (const TimedOut&) {  // told below
  }
  if (_isWorkDone) co_return;  // the player has closed it meanwhile
  if (auto& stored = Profile().ContestPlayerName; stored == former && stored != entered) {
    NativeAlertConfig refusal{.TitleKey = Localization::Contests::NameRefusedTitle,
                              .MessageKey = Localization::Contests::NameRefused,
                              .NeutralButtonKey = Localization::CommonTerms::Common_Uppercase_Ok,
                              .IsCancellable = true};
    co_await Children().RunToDisposeForResult(_notices, std::move(refusal));
  }
  _isWorkDone = true;
}

}  // namespace Common::Contests
