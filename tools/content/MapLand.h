#pragma once
#include "MapPlan.h"

/// The sky, its clouds, the hills and the far quilt.
void DrawBackdrop(MapPlan& plan);
/// The rows of the quilt that the road runs over.
void DrawMeadow(MapPlan& plan);
