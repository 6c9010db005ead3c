/*
 * Compares key, class, payload and both markers; IsForwarded, IgnoreInHistory and the way the
 * controller is made don't count.
 */
#include "framework/states/StackedControllerInfo.h"

bool StackedControllerInfo::ArgsEqualsTo(const StackedControllerInfo& other) const {
  return Key == other.Key && ControllerType == other.ControllerType && IsFinalState == other.IsFinalState &&
         IsGoBack == other.IsGoBack && ControllerArgs == other.ControllerArgs;
}
