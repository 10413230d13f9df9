#include "game/menus/leave_question.h"

#include "engine/app/app.h"
#include "engine/ui/touch_router.h"
#include "game/widgets/yes_no_dialog.h"

void LeaveQuestion::OnLateFrame() {
  if (input->BackPressed() && Reachable(node) && input->TakeBack())
    YesNoDialog::Show("LK.Leave.Title", "LK.Leave.Message", Quit);
}

SCENE_NAMES(LeaveQuestion)
