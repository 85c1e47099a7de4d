#pragma once

#include <initializer_list>
#include <pugixml.hpp>
#include <string>
#include <type_traits>
#include <vector>

#include "common/QtUtil.h"

// A data file under info/. One that is missing or isn't XML is empty.
class DataFile {
 public:
  explicit DataFile(const std::string& path) {
    m_isReadable = !!m_document.load_string(QtUtil::getStringFromFile("info/" + path).c_str());
    if (!m_isReadable) m_document.reset();
  }

  bool isReadable() const { return m_isReadable; }
  pugi::xml_node child(const char* name) const { return m_document.child(name); }

 private:
  pugi::xml_document m_document;
  bool m_isReadable;
};

// An attribute with a whole number, and the field that keeps it. What is missing reads as 0.
template <class Record>
struct Column {
  const char* attribute;
  int Record::*field;
};
template <class Record>
using Columns = std::initializer_list<Column<std::type_identity_t<Record>>>;

template <class Record>
void read(const pugi::xml_node& row, Record& record, Columns<Record> columns) {
  for (const auto& column : columns) record.*column.field = row.attribute(column.attribute).as_int();
}

// The rows of a table, in the order of the file.
template <class Record>
std::vector<Record> readRows(const pugi::xml_node& table, const char* element, Columns<Record> columns) {
  std::vector<Record> records;
  for (const pugi::xml_node& row : table.children(element)) read(row, records.emplace_back(), columns);
  return records;
}

// The row at that place; none past the table's ends.
template <class Record>
const Record* rowAt(const std::vector<Record>& rows, int place) {
  return place >= 0 && place < static_cast<int>(rows.size()) ? &rows[place] : nullptr;
}
