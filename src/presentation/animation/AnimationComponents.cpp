/*
 * Registers the animation components in one call, so that node trees can name them as types; this
 * has to happen before a tree that uses them is read.
 */
#include "presentation/animation/AnimationComponents.h"

#include "presentation/animation/BezierPathFollow.h"
#include "presentation/animation/BlendParameterRandomGenerator.h"
#include "presentation/animation/CurveMovementComponent.h"
#include "presentation/animation/FBXAnimation.h"
#include "presentation/animation/VellochAnimation.h"

namespace Common {

void RegisterAnimationComponents() {
  Engine::RegisterComponents<VellochAnimation, VellochSkinAdapter, FBXAnimation, BezierPathFollow,
                             CurveMovementComponent, BlendParameterRandomGenerator>();
}

}  // namespace Common
