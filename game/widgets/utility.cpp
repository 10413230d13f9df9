#include "game/widgets/utility.h"

#include "engine/text/text.h"
#include "engine/ui/outline.h"

void Utility::SetBoldTextWithOutline(TextLabel* label, Color color) {
  if (!label) return;
  label->node->GetOrAdd<Outline>()->color = color;
  label->bold = true;
}
