// Shows the fields that scene files may set, and lets the developer change them. Each field writes its value into this
// Writer, which shows it; the field then reads a changed value from a Reader, as if from a scene file.
#pragma once
#include <optional>

#include "engine/core/component.h"

class FieldEditor final : public Writer {
public:
  static void Show(const Names& names, void* object);  // all fields of a component or record
  static Ref<Object> followed;                         // the object whose reference was clicked

private:
  FieldEditor(const char* name, const ValueOps* ops, void* value) : name(name), ops(ops), value(value) {}
  template <class T> void Change(T next);

  void Bool(bool now) override;
  void Integer(int64_t now) override;
  void Number(double now) override;
  void Text(const std::string& now) override;
  void Enum(const EnumNames& names, int now) override;
  void Record(const Names& names, const void* record) override;
  void List(size_t count, const std::function<void(size_t index, Writer& item)>& each) override;
  void Table(size_t count, const std::function<void(size_t index, Writer& key, Writer& item)>& each) override;
  void Reference(const Object* object) override;
  void Listeners(size_t count) override;

  const char* name;
  const ValueOps* ops;  // null for an item of a list, which can't be edited
  void* value;
};
