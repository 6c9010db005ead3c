// Precompiled for the layers above the framework: the standard headers and those of ours that most files include.
#pragma once
#include "Standard.h"
#include "base/Container.h"
#include "base/Fields.h"
#include "base/WhenAll.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/templates/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "framework/states/State.h"
