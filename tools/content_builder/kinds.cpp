// Every kind of content that is built, in one list. What needs no building the game reads from content/ itself.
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
