#include "game/widgets/info_canvas.h"

#include "engine/scene/scene.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/not_yet.h"

void InfoCanvas::OnEnable() {
  PopupCanvas::OnEnable();
  CreditButton->click.Add(this, &InfoCanvas::GotoCredit);
  LanguageManager::InvokeLanguageChage();
}

void InfoCanvas::OnDisable() {
  PopupCanvas::OnDisable();
  CreditButton->click.Remove(this, &InfoCanvas::GotoCredit);
}

void InfoCanvas::GotoCredit() {
  NotYet("closing the options together with the info pop-up");
  Close().Then([] {
    if (HasScene("Credits")) LoadScene("Credits");
    else NotYet("the credits");
  });
}

SCENE_NAMES(InfoCanvas, CreditButton, GotoCredit)
SCENE_NAMES(InfoCanvasLoader, m_infoCanvasButton)
