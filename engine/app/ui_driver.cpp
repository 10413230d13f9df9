#include "engine/app/ui_driver.h"

#include <sstream>
#include <stdexcept>

#include "engine/core/node.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "engine/ui/label.h"
#include "engine/ui/touch_router.h"

namespace {
std::vector<Node*> ShownBelow(Node* top) {  // all shown nodes below `top`, or everywhere if it is null
  std::vector<Node*> all;
  for (Node* node : top ? top->Children() : TopNodes()) {
    if (!node->Active()) continue;
    all.push_back(node);
    auto below = ShownBelow(node);
    all.insert(all.end(), below.begin(), below.end());
  }
  return all;
}

std::string AvailableNames(Node* top) {
  std::string controls, others;
  for (Node* node : ShownBelow(top)) {
    std::string& list = node->Get<Control>() ? controls : others;
    if (list.size() < 600) list += (list.empty() ? "" : ", ") + node->name;
  }
  if (!controls.empty()) return "; there is " + controls;
  return others.empty() ? "; there is nothing" : "; there is no control, only " + others;
}

// All objects that match the path. Throws when a part of it matches nothing.
std::vector<Node*> Matches(const std::string& path) {
  std::vector<Node*> places{nullptr};
  std::istringstream parts(path);
  for (std::string part; std::getline(parts, part, '/');) {
    std::vector<Node*> next;
    for (Node* place : places)
      for (Node* node : ShownBelow(place))
        if (node->name == part && std::find(next.begin(), next.end(), node) == next.end()) next.push_back(node);
    if (next.empty())
      throw std::runtime_error("No \"" + part + "\" is shown" + (places[0] ? " in " + Path(places[0]) : "") +
                               AvailableNames(places[0]));
    places = next;
  }
  return places;
}

// The node that a touch in the middle of `node` would hit; null if none.
Node* TouchTarget(Node* node) {
  Graphic* hit = GraphicAt(ScreenBox(node).Middle());
  return hit ? hit->node : nullptr;
}

std::string WithoutTags(const std::string& text) {
  std::string plain;
  bool inside = false;
  for (char letter : text) {
    if (letter == '<') inside = true;
    if (!inside) plain += letter;
    if (letter == '>') inside = false;
  }
  return plain;
}
}  // namespace

Node* UiDriver::Find(const std::string& path) {
  auto all = Matches(path);
  auto reachable = std::find_if(all.begin(), all.end(), Reachable);
  return reachable == all.end() ? all.front() : *reachable;
}

bool UiDriver::IsVisible(const std::string& path) {
  try {
    Matches(path);
    return true;
  } catch (const std::runtime_error&) {
    return false;
  }
}

Vec2 UiDriver::MiddleOf(const std::string& path) {
  Node* node = Find(path);
  if (!Reachable(node)) {
    Node* target = TouchTarget(node);
    throw std::runtime_error(Path(node) + " can't be touched: " +
                             (target ? Path(target) + " lies over it" : "no picture or text is there to take it"));
  }
  if (Control* control = ControlAbove(node); control && (!control->Usable() || !touchRouter->AcceptsTap(*control)))
    throw std::runtime_error(Path(node) + " can't be used now");
  return ScreenBox(node).Middle();
}

void UiDriver::Press(const std::string& path, int finger) {
  input->Down(finger, MiddleOf(path));
  input->Up(finger);
}

std::string UiDriver::TextOf(const std::string& path) {
  Node* node = Find(path);
  auto label = node->InChildren<Label>();
  if (!label) throw std::runtime_error(Path(node) + " has no label");
  return WithoutTags(label->text);
}

std::string UiDriver::AllTexts() {
  std::string all;
  for (auto label : FindAll<Label>())
    if (label->Working() && !label->text.empty()) all += WithoutTags(label->text) + "\n";
  return all;
}
