// Reads one field of a component or record from a scene file: from the attribute or the elements with the field's name.
#pragma once
#include <pugixml.hpp>

#include "engine/core/component.h"
#include "engine/scene/scene_source.h"

class ValueReader final : public Reader {
public:
  // `who` is the node that the value belongs to. An object that the value names is searched near that node first.
  ValueReader(SceneSource& source, const Node& who, pugi::xml_attribute attribute);
  ValueReader(SceneSource& source, const Node& who, std::vector<pugi::xml_node> elements);

  bool Bool() override;
  int64_t Integer(int64_t least, int64_t most) override;
  double Number() override;
  std::string Text() override;
  int Enum(const EnumNames& names) override;
  void Record(const Names& names, void* record) override;
  void List(const std::function<void(Reader& item)>& each) override;
  void Table(const std::function<void(Reader& key, Reader& item)>& each) override;
  Object* Find(const std::type_info& type, bool (*fits)(Object* object)) override;
  std::shared_ptr<SceneCall> Listener(const std::type_info* given) override;
  [[noreturn]] void Fail(const std::string& why) override;
  void Missing(const std::string& asset) override;

private:
  ValueReader Part(std::string text) const;  // reads a part of a list or call that is written as one text
  ValueReader Part(pugi::xml_node element) const;

  SceneSource& source;
  const Node& who;
  const char* name;  // the field's name inside the document, which gives its line
  std::string text;
  std::vector<pugi::xml_node> elements;
};

// Sets the fields of `object` from the attributes and children of `element`. Adds invalid values to the file's
// mistakes. `owner` names the class or record in messages; `known` is an attribute to skip, as it is no field.
void ReadFields(SceneSource& source, const Node& who, pugi::xml_node element, const std::string& owner,
                const Names& names, void* object, std::string_view known = {});
void ReadField(SceneSource& source, const std::string& owner, const Names& names, void* object, const char* name,
               ValueReader& value);
