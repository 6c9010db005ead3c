#pragma once
#include "engine/graphics/Sprite.h"
#include "presentation/windows/UIWindow.h"

namespace Engine {
class Animator;
class Button;
class Image;
}  // namespace Engine

namespace Features::Farm {

class FarmSkinChoiceItemView : public Engine::Component {
 public:
  int Id() const { return _id; }
  Engine::Button& Button() const { return *_button; }
  void SetIcon(const Engine::Sprite& sprite);
  void PlaySelection(bool isOn);
  static void Describe(Fields<FarmSkinChoiceItemView>& f);

 private:
  int _id = 0;  // of its skin
  Engine::Link<Engine::Image> _icon;
  Engine::Link<Engine::Animator> _animator;
  Engine::Link<Engine::Button> _button;
};

/// The skins of what has just been built, and a button that keeps the chosen one.
class FarmSkinChoiceView : public Common::UIWindow {
 public:
  Engine::Button& ConfirmButton() const { return *_button; }
  /// None when the template has no place for the skin.
  FarmSkinChoiceItemView* GetItem(int skinId) const;
  void ChangeToggleTo(int skinId);
  static void Describe(Fields<FarmSkinChoiceView>& f);

 private:
  std::vector<Engine::Link<FarmSkinChoiceItemView>> _items;
  Engine::Link<Engine::Button> _button;
  Engine::Link<FarmSkinChoiceItemView> _activeItem;
};

}  // namespace Features::Farm
