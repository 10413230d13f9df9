#include "engine/app/ibus/ibus.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xutil.h>
#include <ibus.h>

#include <cstdlib>
#include <optional>
#include <string_view>

std::function<void(const std::string&)> Ibus::write, Ibus::compose;

static bool isHidden = false;  // from SDL
static IBusBus* bus = nullptr;
static IBusInputContext* context = nullptr;
static bool isOpen = false;
struct Field {
  SDL_Rect place;
  bool secret;
};
static std::optional<Field> typedIn;
static bool givenBack = false;  // the key that it was asked about

static std::string_view Setting(const char* name) {
  const char* value = std::getenv(name);
  return value ? value : "";
}

// Only under X11 are the keys told as they come, and fcitx gives none back.
static bool IsOurs() {
  const std::string_view driver = Setting("SDL_VIDEODRIVER"), wanted = Setting("SDL_IM_MODULE");
  if (Setting("DISPLAY").empty() || (!driver.empty() && driver != "x11")) return false;
  return wanted.empty() ? Setting("XMODIFIERS").find("@im=fcitx") == std::string_view::npos : wanted != "fcitx";
}

Ibus::Hidden::Hidden() : address(Setting("IBUS_ADDRESS")), hides(IsOurs()) {
  if (hides) setenv("IBUS_ADDRESS", "/dev/null", true);  // SDL takes it for the file that has the address
}

Ibus::Hidden::~Hidden() {
  if (!hides) return;
  address.empty() ? unsetenv("IBUS_ADDRESS") : setenv("IBUS_ADDRESS", address.c_str(), true);
  const char* driver = SDL_GetCurrentVideoDriver();
  isHidden = driver && std::string_view(driver) == "x11";
}

void Ibus::Hear() {
  while (bus && g_main_context_iteration(nullptr, false)) {}
}

static void Connect() {
  if (!bus) {
    ibus_init();
    bus = ibus_bus_new();
    auto lost = +[] { g_clear_object(&context); };
    g_signal_connect(bus, "disconnected", G_CALLBACK(lost), nullptr);
  }
  Ibus::Hear();  // it may have been started, ended or both since
  if (context || !ibus_bus_is_connected(bus)) return;
  context = ibus_bus_create_input_context(bus, "vorlank");
  if (!context) return;
  g_dbus_proxy_set_default_timeout(G_DBUS_PROXY(context), 500);  // milliseconds; the game waits meanwhile
  ibus_input_context_set_capabilities(context, IBUS_CAP_PREEDIT_TEXT | IBUS_CAP_FOCUS);
  auto commit = +[](IBusInputContext*, IBusText* text) { Ibus::write(text->text); };
  auto change = +[](IBusInputContext*, IBusText* text, guint, gboolean seen) { Ibus::compose(seen ? text->text : ""); };
  auto hide = +[](IBusInputContext*) { Ibus::compose(""); };
  auto giveBack = +[](IBusInputContext*) { givenBack = true; };
  g_signal_connect(context, "commit-text", G_CALLBACK(commit), nullptr);
  g_signal_connect(context, "update-preedit-text", G_CALLBACK(change), nullptr);
  g_signal_connect(context, "hide-preedit-text", G_CALLBACK(hide), nullptr);
  g_signal_connect(context, "forward-key-event", G_CALLBACK(giveBack), nullptr);
}

void Ibus::Open(const SDL_Rect& place, bool secret) {
  if (!isHidden) return;
  typedIn = {place, secret};
  Connect();
  if (!context) return;
  isOpen = true;
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
  ibus_input_context_set_content_type(context, secret ? IBUS_INPUT_PURPOSE_PASSWORD : IBUS_INPUT_PURPOSE_FREE_FORM, 0);
  ibus_input_context_focus_in(context);
  ibus_input_context_set_cursor_location(context, place.x, place.y, place.w, place.h);
}

void Ibus::Close() {
  typedIn.reset();
  if (!isOpen) return;
  SDL_EventState(SDL_SYSWMEVENT, SDL_DISABLE);
  if (context) ibus_input_context_reset(context);
  LookHere(false);
  isOpen = false;
}

void Ibus::LookHere(bool here) {
  if (here && typedIn && !context) return Open(typedIn->place, typedIn->secret);  // it was started meanwhile
  if (!isOpen || !context) return;
  here ? ibus_input_context_focus_in(context) : ibus_input_context_focus_out(context);
  Hear();
}

bool Ibus::Takes(const SDL_SysWMmsg& message) {
  if (!context || message.subsystem != SDL_SYSWM_X11) return false;
  XKeyEvent key = message.msg.x11.event.xkey;
  if (key.type != KeyPress && key.type != KeyRelease) return false;
  if (key.keycode == 0) return false;  // an accent and its letter, which X has put together
  KeySym sign = 0;
  XLookupString(&key, nullptr, 0, &sign, nullptr);
  constexpr guint xBeginsAt = 8;
  givenBack = false;
  const bool taken = ibus_input_context_process_key_event(context, guint(sign), key.keycode - xBeginsAt,
                                                          key.state | (key.type == KeyRelease ? IBUS_RELEASE_MASK : 0));
  Hear();
  return taken && !givenBack;
}
