/*
 * Sends requests in the game's forms and rejects blocks whose signatures don't hold. Values become
 * XML elements, are signed as a Base64 block where the form asks for it, and go through `send` to
 * `m_ask`, which posts them to a port or is a function given by the caller. The answer comes back
 * as a flat map. `login` has to come before `play` and `counted`, since it sets the user, the
 * session that signs them and the counter.
 */
#include "Client.h"

#include <ctime>
#include <sstream>
#include <stdexcept>

#include "Classes/cipher/Base64.h"
#include "Classes/cipher/Signature.h"
#include "Classes/cipher/XmlText.h"

namespace {

std::string elements(const Client::Values& values) {
  std::string xml;
  for (const auto& [name, value] : values)
    xml += "<" + name + ">" + cipher::xmlText(value) + "</" + name + ">\n";
  return xml;
}

// 0 gives no header at all. 86400 gives `Date: Fri, 02 Jan 1970 00:00:00 GMT` and a line end. The
// length is what `strftime` returns, so the unused rest of the buffer stays out.
std::string dateHeader(std::time_t date) {
  char text[64];
  return date == 0 ? ""
                   : std::string(text, std::strftime(text, sizeof text, "Date: %a, %d %b %Y %H:%M:%S GMT\r\n",
                                                     std::gmtime(&date)));
}

// What holds elements stays XML.
std::map<std::string, std::string> childrenOf(pugi::xml_node node) {
  std::map<std::string, std::string> values;
  for (const pugi::xml_node child : node) {
    // A child that begins with an element is kept together with its own tag, so that a list can be
    // parsed again from its text. Of children with the same name the last one wins.
    std::ostringstream xml;
    if (child.first_child().type() == pugi::node_element) child.print(xml);
    values[child.name()] = xml.str() + child.child_value();
  }
  return values;
}

std::string at(const std::map<std::string, std::string>& values, const std::string& name) {
  const auto found = values.find(name);
  return found == values.end() ? "" : found->second;
}

void check(const std::string& text, const std::string& signature, const std::string& key) {
  // An empty key counts as a failure, so a login answer without a session can't pass. The checksum
  // is of the text as it came, still in Base64.
  if (key.empty() || !cipher::checkEncCrc(signature, cipher::getCrc32(text), key))
    throw std::runtime_error("a signature doesn't hold");
}

}  // namespace

std::map<std::string, std::string> openBlock(const Client::Answer& answer, const std::string& name,
                                             const std::string& key) {
  const std::string block = at(answer.body, name);
  // An absent or empty block gives an empty map without a check, so callers who need a value use
  // `at`, which then throws.
  if (block.empty()) return {};
  check(block, at(answer.body, "encCrc"), key);
  pugi::xml_document document;
  document.load_string(cipher::base64_decode(block).c_str());
  return childrenOf(document.child(name.c_str()));
}

std::string Client::signedBody(const Values& values, const std::string& key, const std::string& block) const {
  return signedXml(elements(values), key, block);
}

std::string Client::signedXml(const std::string& xml, const std::string& key, const std::string& block) {
  const std::string text = cipher::base64_encode("<" + block + ">\n" + xml + "</" + block + ">\n");
  return elements({{block, text}, {"encCrc", cipher::getEncCrc(text, key)}});
}

// Replaces just the way to the server. User, session and counter stay, so a client can go on with
// them after a restart.
void Client::setPort(int port) {
  m_ask = [port](const std::string& document, std::time_t sent) {
    return post(port, "/RA2Roderu/request.jsp", document, dateHeader(sent));
  };
}

Client::Answer Client::send(int opcode, const std::string& body) {
  const std::string header = elements({{"opCode", std::to_string(opcode)},
                                       {"lang", std::to_string(language)},
                                       {"appVersion", "11"},
                                       {"carrier", "A&B"},
                                       {"flag", "0"},
                                       {"forKakao", "0"}});
  const Page page = m_ask("<wabri><header>" + header + "</header><body>" + body + "</body></wabri>", date);
  pugi::xml_document document;
  document.load_string(page.body.c_str());
  const pugi::xml_node root = document.child("wabri");
  // An answer without a readable result gets -999, so that it isn't taken for 0, which means
  // success.
  return {page.status, root.child("header").child("result").text().as_int(-999),
          root.child("body").child_value("errMsg"), childrenOf(root.child("body"))};
}

Client::Answer Client::plain(int opcode, const Values& values) {
  return send(opcode, elements(values));
}

Client::Answer Client::open(int opcode, const Values& values, const std::string& block) {
  return send(opcode, signedBody(values, KEY, block));
}

Client::Answer Client::play(int opcode, const Values& values) {
  return playXml(opcode, elements(values));
}

Client::Answer Client::playXml(int opcode, const std::string& xml) {
  const Values player = {{"userId", std::to_string(m_user)}, {"sessionId", m_session}};
  return send(opcode, signedXml(elements(player) + xml, m_session));
}

// The number grows before it is sent: the first one after a login is 1, and a refused request uses
// one up, too.
Client::Answer Client::counted(int opcode, Values values) {
  values.emplace_back("updateCnt", std::to_string(++m_count));
  return play(opcode, values);
}

// Takes a shop number from 1001 and registers with it in 1002, signed with `KEY`, as there is no
// session yet. It doesn't log in; the caller does that with the id it returns.
int Client::join(const std::string& name, Values ids) {
  ids.insert(ids.begin(), {{"nickName", name}, {"shopNumber", plain(1001, {}).body["shopNumber"]}});
  const Answer answer = open(1002, ids, "registerInfo");
  if (answer.result != 0) throw std::runtime_error("registration refused: " + answer.message);
  return std::stoi(openBlock(answer, "registerInfo", KEY).at("userId"));
}

void Client::login(int user) {
  const std::string block = "<xmlData>" + elements({{"userId", std::to_string(user)}}) + "</xmlData>";
  const Answer answer = plain(1075, {{"userInfo", cipher::base64_encode(block)},
                                     {"timeStamp", std::to_string(static_cast<long>(clock))}});
  if (answer.result != 0) throw std::runtime_error("login refused: " + std::to_string(answer.result));

  pugi::xml_document values;
  values.load_string(cipher::base64_decode(at(answer.body, "userInfo")).c_str());
  m_values = childrenOf(values.child("userInfo"));
  // The key to the signature lies within the signed block itself, so the block is opened first and
  // checked afterwards.
  m_session = at(m_values, "sessionId");
  check(at(answer.body, "userInfo"), at(answer.body, "encCrc"), m_session);

  std::string all;
  m_states.clear();
  // `shopInfoCRC2` covers these blocks joined in this order, still encoded. Another order, or a
  // name left out whose block isn't empty, would break the check.
  for (const char* name :
       {"decoInfo", "foodInfo", "foodBaseInfo", "socialFoodInfo", "truckFoodInfo", "cookingInfo",
        "socialCookingInfo", "truckCookingInfo", "storageInfo", "foodStorageInfo", "foodstuffStorageInfo",
        "serverInfo", "chefInfo", "cashierInfo", "upgradeInfo", "petInfo", "whaleInfo"}) {
    all += at(answer.body, name);
    m_states[name] = cipher::base64_decode(at(answer.body, name));
  }
  check(all, at(answer.body, "shopInfoCRC2"), m_session);
  m_user = user;
  m_count = 0;
}

std::string Client::value(const std::string& name) const {
  return at(m_values, name);
}

std::string Client::state(const std::string& name) const {
  return at(m_states, name);
}

double Client::number(const std::string& name) const {
  const std::string text = value(name);
  return text.empty() ? 0 : std::stod(text);
}
