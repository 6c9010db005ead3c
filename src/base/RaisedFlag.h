#pragma once

/// A flag that is true as long as this lives, and false afterwards, however the scope ends:
///
///   if (_isUpdating) co_return;
///   RaisedFlag updating(_isUpdating);
class [[nodiscard]] RaisedFlag {
 public:
  explicit RaisedFlag(bool& flag) : _flag(flag) { _flag = true; }
  ~RaisedFlag() { _flag = false; }
  RaisedFlag(const RaisedFlag&) = delete;
  RaisedFlag& operator=(const RaisedFlag&) = delete;

 private:
  bool& _flag;
};
