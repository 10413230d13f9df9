#include "engine/scene/template.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/scene/scene_build.h"

static std::string FileOf(const std::string& path) { return path + ".xml"; }

static Node* Build(const std::string& path, std::set<std::string>& files) {
  SceneBuild build(FileOf(path));
  auto top = build.Take();
  files = build.files;
  return top;
}

static std::vector<Template*>& Loaded() {
  // Never deleted: templates that static objects own still need it while the program exits.
  static auto& all = *new std::vector<Template*>;
  return all;
}

const std::vector<Template*>& AllTemplates() { return Loaded(); }

Template::Template(const std::string& path) : top(Build(path, files)) { Loaded().push_back(this); }

Template::~Template() {
  std::erase(Loaded(), this);
  DestroyNow(top);
}

Node* Template::Copy(Node* parent, bool active) const { return top->Copy(parent, active); }

bool Template::Reload() {
  try {
    auto next = Build(path, files);
    DestroyNow(std::exchange(top, next));
    return true;
  } catch (...) {
    LogCaught(path + " stays as it was");
    return false;
  }
}

std::unique_ptr<Template> LoadAsset(const std::string& path, Template*) {
  return HasTemplate(path) ? std::make_unique<Template>(path) : nullptr;
}

Node* Instantiate(const std::string& path, Node* parent, bool active) {
  auto made = Get<Template>(path);
  if (!made) throw std::runtime_error("\"" + path + "\" can't be opened");
  auto node = made->Copy(parent, false);
  node->state.madeFrom = made;
  node->SetActive(active);
  return node;
}

bool HasTemplate(const std::string& path) { return !ContentFile(FileOf(path)).empty(); }

std::vector<std::string> TemplateNames() {
  std::vector<std::string> names;
  for (auto& file : ContentFiles(""))
    if (file.ends_with(".xml")) names.push_back(file.substr(0, file.size() - 4));
  return names;
}
