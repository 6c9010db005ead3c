#pragma once
#include "base/Event.h"
#include "common/finance/meters/TransactionMeter.h"
#include "engine/graphics/Sprite.h"

namespace Engine {
class Animator;
class Button;
class Image;
class Text;
}  // namespace Engine
namespace Common {
class Audio;
}

namespace Features::Deco {

/// The balance of the store's currency: in the corner of a screen, in the store and in the exchange.
class DecoCurrencyMeterView : public Common::TransactionMeter {
 public:
  Event<> Clicked;

  Engine::Node& ParticleTarget() const override { return *_particleTarget; }
  void SetIcon(const Engine::Sprite& icon);
  void SetDecoCurrencyMeterVisible(bool isVisible) { Owner().SetActive(isVisible); }
  void PlayShowAnim();
  static void Describe(Fields<DecoCurrencyMeterView>& f);

 protected:
  void OnCreated() override;
  void SetAmount(std::int64_t amount) override;
  void Pulse() override {}
  void PlayAudio() override;

 private:
  Engine::Link<Engine::Button> _button;  // may be missing
  Engine::Link<Engine::Text> _decoCountText;
  Engine::Link<Engine::Node> _particleTarget;
  Engine::Link<Engine::Image> _icon;
  Engine::Link<Engine::Animator> _animator;  // may be missing
  Engine::Link<Common::Audio> _audio;
  Subscription _clicks;
};

}  // namespace Features::Deco
