// All kinds of content that are built. The game reads other files directly from content/.
#include "tools/content_builder/content_plan.h"

void PlanCharacters(ContentPlan& plan);
void PlanData(ContentPlan& plan);
void PlanPictures(ContentPlan& plan);
void PlanSound(ContentPlan& plan);

const std::vector<ContentKind> contentKinds = {
    PlanCharacters,
    PlanData,
    PlanPictures,
    PlanSound,
};
