// Operates the interface by code, for play tests and screenshots: finds objects by name, touches them and reads their
// texts. Sees only visible objects. Throws when nothing matches; the error lists the objects there are.
#pragma once
#include <string>

#include "engine/ui/touch.h"

class Node;

namespace UiDriver {
// Finds an object by name, or by a path if several have that name: "ShopPanel/Buy" is a Buy anywhere below a ShopPanel.
// Of several matches, returns one that can be touched.
Node* Find(const std::string& path);
bool IsVisible(const std::string& path);  // an object of that name or path is shown

Vec2 MiddleOf(const std::string& path);  // the object's middle in pixels; throws if it is covered
void Press(const std::string& path, int finger = Touch::Mouse);  // a tap on its middle

std::string TextOf(const std::string& path);  // text of its first label, without tags for colour and size
std::string AllTexts();                       // all texts on the screen, one per line, for messages
}  // namespace UiDriver
