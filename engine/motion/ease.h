// How a movement spends its time: from 0 to 1, some go beyond on their way.
// Scene files name them ("OutBack"); a drawing of all of them stands in the gallery.
#pragma once
#include "engine/core/names.h"

// clang-format off: lists of words
enum class Ease {
  Unset,  // the ordinary one, OutQuad
  Linear,
  InSine, OutSine, InOutSine,
  InQuad, OutQuad, InOutQuad,
  InCubic, OutCubic, InOutCubic,
  InQuart, OutQuart, InOutQuart,
  InQuint, OutQuint, InOutQuint,
  InExpo, OutExpo, InOutExpo,
  InCirc, OutCirc, InOutCirc,
  InBack, OutBack, InOutBack,
  InElastic, OutElastic, InOutElastic,
  InBounce, OutBounce, InOutBounce,
  Flash,  // there and back, as a light that blinks once
};
// clang-format on
SCENE_ENUM(Ease, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
           InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc,
           InOutCirc, InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce,
           Flash)

float Eased(Ease ease, float t);  // exactly 0 at 0 and 1 at 1 (Flash: 0 at both)
