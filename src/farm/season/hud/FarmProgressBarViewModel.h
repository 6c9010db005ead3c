#pragma once
#include "assets/provider/IAssetProvider.h"
#include "farm/season/api/FarmProgress.h"
#include "farm/season/api/IFarmAnalytics.h"
#include "farm/season/hud/FarmProgressBarView.h"
#include "presentation/audio/AudioManager.h"

namespace Features::Farm {

/// The chapter's bar for the farm's states. One for the application; without a view it does nothing.
class FarmProgressBarViewModel : public Object {
 public:
  FarmProgressBarViewModel(Ref<SeasonProgressRepository> progress, Ref<IFarmAnalytics> analytics,
                           Ref<Common::AudioManager> audio)
      : _repository(std::move(progress)), _farmAnalytics(std::move(analytics)), _audioManager(std::move(audio)) {}

  Event<> InfoButtonClick, ProgressBarButtonClick;

  /// Keeps the view up to date until the result is disposed.
  Ref<IDisposable> Initialize(FarmProgressBarView& view, Ref<Common::IAssetProvider> assetProvider,
                              CancellationToken token);
  /// Brings the bar to the stored progress; within a chapter with an animation.
  Task<> Update(CancellationToken token);

  Engine::Node* GetViewRectTransform() const { return _view ? &_view->GetRectTransform() : nullptr; }
  Engine::vec3 GetGiftViewPosition() const {
    return _view ? _view->GiftView().Owner().WorldPosition() : Engine::vec3(0);
  }
  void HideGiftView(CancellationToken token);

 private:
  Task<> LoadCompletedSound(CancellationToken token);
  Task<> ShowChapterIcon(int seasonId, int chapterId, CancellationToken token);

  Ref<SeasonProgressRepository> _repository;
  Ref<IFarmAnalytics> _farmAnalytics;
  Ref<Common::AudioManager> _audioManager;
  Ref<ILogger> _logger = GetLogger<FarmProgressBarViewModel>();

  Engine::Link<FarmProgressBarView> _view;
  Ref<Common::IAssetProvider> _assetProvider;
  Ref<const Common::AudioConfig> _completedAudioConfig;
  int _chapterId = 0, _amount = 0;  // as shown; the chapter 0: nothing yet
  bool _isGiftHidden = false;
};

}  // namespace Features::Farm
