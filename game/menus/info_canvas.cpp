#include "game/menus/info_canvas.h"

#include "engine/scene/scene.h"
#include "game/foundation/language_manager.h"
#include "game/menus/option_canvas.h"

void InfoCanvas::OnEnable() {
  PopupCanvas::OnEnable();
  Listen(CreditButton->click, &InfoCanvas::GotoCredit);
  LanguageManager::InvokeLanguageChage();
}

void InfoCanvas::GotoCredit() {
  OptionCanvas::Hide();
  OptionCanvasForCorvessa::Hide();
  Close().Then([] { LoadScene("Credits"); });
}

SCENE_NAMES(InfoCanvas, CreditButton, GotoCredit)
SCENE_NAMES(InfoCanvasLoader, m_infoCanvasButton)
