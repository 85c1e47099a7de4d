/*
 * Splits a request into its envelope and its fields, writes it out again for a given session, and
 * lists single changes that can be made to it. The constructor unpacks the fields from the encoded
 * block or from the plain body, setValue and the lies change only these, and document() packs and
 * signs a copy. liesAbout() walks the fields once and answers closures that hold names, places and
 * values of their own, so each can be told later to another copy of the letter. Texts of things
 * are decoded, changed as XML and encoded again.
 */
#include "tests/play/greedy/Letter.h"

#include <algorithm>
#include <set>
#include <sstream>

#include "Classes/cipher/Base64.h"
#include "Classes/cipher/Signature.h"
#include "server/Features.h"
#include "server/Words.h"

namespace {

// Sixteen characters, so isNumber accepts it and it fits into 64 bits.
constexpr const char* LARGEST = "1000000000000000";

std::string textOf(pugi::xml_node node) {
  std::ostringstream text;
  node.print(text, "", pugi::format_raw);
  return text.str();
}

// Digits with at most one minus before them. An empty text and a lone "-" fail, and fewer than 18
// characters keep std::stoll from running out of range.
bool isNumber(const std::string& text) {
  const std::size_t digits = text.starts_with('-') ? 1 : 0;
  return text.size() > digits && text.size() < 18 &&
         std::all_of(text.begin() + static_cast<std::ptrdiff_t>(digits), text.end(),
                     [](unsigned char letter) { return std::isdigit(letter) != 0; });
}

// The text must have passed isNumber, as std::stoll throws on anything else. From "10" come 0, -1,
// 11, 20, 5, 10000, LARGEST and a random one up to 30; from "0" several are the same, or no change
// at all.
std::vector<std::string> otherNumbers(const std::string& text, std::mt19937& random) {
  const std::int64_t number = std::stoll(text);
  return {"0",
          "-1",
          std::to_string(number + 1),
          std::to_string(2 * number),
          std::to_string(number / 2),
          std::to_string(1000 * number),
          LARGEST,
          std::to_string(std::uniform_int_distribution(1, 30)(random))};
}

// Each step is the index of a child, and an empty path gives the root itself. Lies hold such paths
// and not nodes because they are told to another document than the one they were made from. A
// place that isn't there gives a null node, on which pugixml changes nothing.
pugi::xml_node nodeAt(pugi::xml_node root, const std::vector<int>& path) {
  for (const int place : path) {
    const auto children = root.children();
    if (std::distance(children.begin(), children.end()) <= place) return {};
    root = *std::next(children.begin(), place);
  }
  return root;
}

// --- Lies about a state text. They change a document in place.

using TextLie = std::pair<std::string, std::function<void(pugi::xml_node root)>>;

// `root` is only looked at here. Whatever is random is drawn now and not in the closures, so a lie
// does the same each time it is told.
std::vector<TextLie> liesAboutText(pugi::xml_node root, std::mt19937& random) {
  std::vector<TextLie> lies;
  const auto pick = [&](int count) { return std::uniform_int_distribution(0, count - 1)(random); };
  const auto aboutAttributes = [&](pugi::xml_node node, const std::vector<int>& path) {
    for (const pugi::xml_attribute attribute : node.attributes()) {
      if (!isNumber(attribute.value())) continue;
      const std::string name = attribute.name();
      std::vector<std::string> numbers = otherNumbers(attribute.value(), random);
      // The root's own numbers are tried as these two only; those of its children get the whole
      // list.
      if (path.empty()) numbers = {"20", "0"};
      for (const std::string& other : numbers)
        lies.emplace_back(std::string(node.name()) + "." + name + "=" + other, [=](pugi::xml_node text) {
          nodeAt(text, path).attribute(name.c_str()).set_value(other.c_str());
        });
    }
  };
  aboutAttributes(root, {});
  const auto children = root.children();
  const auto count = static_cast<int>(std::distance(children.begin(), children.end()));
  // Up to four children are drawn, and equal draws fall together: 2, 0, 2, 4 leave the places 0, 2
  // and 4. An empty list draws nothing, so pick() is never asked for a number out of none.
  std::set<int> chosen;
  for (int i = 0; i < std::min(count, 4); ++i) chosen.insert(pick(count));
  for (const int place : chosen) {
    const pugi::xml_node child = *std::next(children.begin(), place);
    const std::string name = child.name();
    lies.emplace_back("one " + name + " more", [place](pugi::xml_node text) {
      if (const pugi::xml_node one = nodeAt(text, {place})) text.append_copy(one);
    });
    lies.emplace_back("one " + name + " less",
                      [place](pugi::xml_node text) { text.remove_child(nodeAt(text, {place})); });
    aboutAttributes(child, {place});
  }
  // Others wait meanwhile.
  lies.emplace_back("as many as a request may hold", [](pugi::xml_node text) {
    constexpr std::size_t most = 1'000'000;
    const pugi::xml_node first = text.first_child();
    const std::size_t length = textOf(first).size();
    // Counts the characters added: a child of 40 is copied 25,000 times. Without the test of
    // `first` an empty list, whose length is 0, would never come to an end.
    for (std::size_t sum = 0; first && sum < most; sum += length) text.append_copy(first);
  });
  lies.emplace_back("something unknown", [](pugi::xml_node text) {
    pugi::xml_node unknown = text.append_child("x");
    for (const char* name : {"i", "g", "c", "q"}) unknown.append_attribute(name).set_value("-1000");
  });
  // Something of another kind, perhaps with a star.
  constexpr const char* kinds[] = {"ch", "ta", "ft", "fc", "wa", "o", "i", "c"};
  for (int i = 0; i < 4; ++i) {
    const std::string kind = kinds[pick(std::size(kinds))];
    const int id = pick(12);
    const int grade = pick(3);
    // One time in three the number is the largest. It is drawn outside the closure, so that the
    // lie's description and its deed agree.
    const std::string number = pick(3) == 0 ? LARGEST : "1";
    lies.emplace_back(
        number + " new " + kind + " " + std::to_string(id) + " with grade " + std::to_string(grade),
        [=](pugi::xml_node text) {
          pugi::xml_node thing = text.append_child(kind.c_str());
          thing.append_attribute("i") = id;
          thing.append_attribute("g") = grade;
          for (const char* name : {"c", "q"}) thing.append_attribute(name) = number.c_str();
          for (const char* name : {"a", "b", "s", "f", "h", "v"}) thing.append_attribute(name) = 1;
        });
  }
  return lies;
}

// The node is only a handle, so the new text goes into the letter's own document. A text that
// yields no XML stays as it was.
void changeText(pugi::xml_node element, const std::function<void(pugi::xml_node)>& change) {
  pugi::xml_document text;
  text.load_string(cipher::base64_decode(element.child_value()).c_str());
  if (!text.first_child()) return;
  change(text.first_child());
  element.text().set(cipher::base64_encode(textOf(text.first_child())).c_str());
}

// Parses the value once to find out what can be changed; each lie then decodes the letter's text
// afresh. A value that isn't XML after decoding adds no lies.
void addTextLies(const std::string& name, const std::string& value, std::vector<Lie>& lies,
                 std::mt19937& random) {
  pugi::xml_document text;
  if (!text.load_string(cipher::base64_decode(value).c_str())) return;
  for (const auto& [what, change] : liesAboutText(text.first_child(), random))
    lies.push_back({name + ": " + what, [=, change = change](Letter& letter) {
                      // A field that the request left out first gets the value given here, so that
                      // there is something to change.
                      if (!letter.fields().child(name.c_str())) letter.setValue(name.c_str(), value);
                      changeText(letter.fields().child(name.c_str()), change);
                    }});
}

// liesAbout() passes over these, so a changed letter still speaks for the same user; document()
// puts in the session itself.
constexpr std::string_view SIGNS[] = {"userId", "sessionId", "updateCnt", "prevCode", "prevType"};

}  // namespace

Letter::Letter(const std::string& document, std::time_t date) : m_date(date) {
  m_document.load_string(document.c_str());
  const pugi::xml_node root = m_document.child("wabri");
  m_opcode = root.child("header").child("opCode").text().as_int();
  m_row = server::findRow(m_opcode);
  const pugi::xml_node body = root.child("body");
  const pugi::xml_node block = body.child("userInfo");
  // Either way m_fields has one root with the fields below it, which is what fields() relies on.
  // An unknown opcode has no row and is read as plain.
  if (block && m_row != nullptr && m_row->proof >= server::Proof::Signed) {
    m_fields.load_string(cipher::base64_decode(block.child_value()).c_str());
  } else {
    m_fields.append_copy(body);
  }
}

// A pugixml document can't be copied by construction, so reset() makes a deep copy. Changes to one
// letter never reach the other; only the row is shared.
Letter::Letter(const Letter& other) : m_opcode(other.m_opcode), m_row(other.m_row), m_date(other.m_date) {
  m_document.reset(other.m_document);
  m_fields.reset(other.m_fields);
}

void Letter::setValue(const char* name, const std::string& value) {
  pugi::xml_node field = fields().child(name);
  if (!field) field = fields().append_child(name);
  field.text().set(value.c_str());
}

std::string Letter::document(const std::string& session) const {
  Letter signedNow(*this);
  // Has to come before the block is encoded, as the signature is reckoned from the encoded block
  // and the same session.
  if (const pugi::xml_node field = signedNow.fields().child("sessionId")) field.text().set(session.c_str());
  pugi::xml_node root = signedNow.m_document.child("wabri");
  if (m_row != nullptr && m_row->proof >= server::Proof::Signed) {
    const std::string block = cipher::base64_encode(textOf(signedNow.fields()));
    root.child("body").child("userInfo").text().set(block.c_str());
    root.child("body").child("encCrc").text().set(cipher::getEncCrc(block, session).c_str());
  } else {
    root.remove_child("body");
    root.append_copy(signedNow.fields());
  }
  return textOf(root);
}

std::vector<Lie> liesAbout(const Letter& letter, const server::Player& player, std::mt19937& random) {
  std::vector<Lie> lies;
  int place = 0;
  for (const pugi::xml_node field : letter.fields()) {
    const std::vector<int> path{place++};
    const std::string name = field.name();
    if (std::ranges::find(SIGNS, name) != std::end(SIGNS)) continue;
    const std::string value = field.child_value();
    lies.push_back({"no " + name, [=](Letter& told) { told.fields().remove_child(name.c_str()); }});
    if (field.first_child().type() == pugi::node_element) {
      lies.push_back({"two " + name, [=](Letter& told) {
                        if (const pugi::xml_node list = told.fields().child(name.c_str()))
                          told.fields().append_copy(list);
                      }});
      lies.push_back({"the first of " + name + " twice", [=](Letter& told) {
                        pugi::xml_node list = told.fields().child(name.c_str());
                        if (list.first_child()) list.append_copy(list.first_child());
                      }});
    } else if (isNumber(value)) {
      // With the one above that leaves the field out, a number such as 500 gets nine lies.
      for (const std::string& other : otherNumbers(value, random))
        lies.push_back({name + "=" + other, [=](Letter& told) { told.setValue(name.c_str(), other); }});
    } else {
      addTextLies(name, value, lies, random);
    }
  }
  if (letter.row() == nullptr) return lies;
  for (const std::string_view entry : server::words(letter.row()->keeps.text())) {
    // An entry is a name of the player's record, perhaps after "@", and perhaps with "=" and the
    // request's name for it. "@petInfo" gives petInfo for both; "cafe.foodInfo=foodInfo" reads the
    // first from the player and tells the second.
    const std::size_t equals = entry.find('=');
    std::string name(entry.substr(0, equals));
    const std::string field(equals == entry.npos ? name.substr(name.starts_with('@') ? 1 : 0)
                                                 : entry.substr(equals + 1));
    if (name.starts_with('@')) name.erase(0, 1);
    if (!letter.fields().child(field.c_str()) && name.ends_with("Info"))
      addTextLies(field, player.text(name), lies, random);
  }
  return lies;
}
