#pragma once
namespace Features {

/// Off in tests of other things: neither the map's lucky wheels nor the daily goodies then open by themselves.
struct GiftsSwitch {
  bool IsOn = true;
};

}  // namespace Features
