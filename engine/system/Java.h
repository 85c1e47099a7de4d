#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

using JavaBytes = std::vector<std::uint8_t>;
// Nothing, a text (a null text is an empty one), a boolean, an int, a double or a byte array.
using JavaValue = std::variant<std::monostate, std::string, bool, int, double, JavaBytes>;
using JavaArguments = std::vector<JavaValue>;

// The phone's Java side as a table of static methods. On this machine the answers come from the device file
// and from whoever puts a method into the table; a play script plays the calls that Java makes into the game.
class Java {
 public:
  using Method = std::function<JavaValue(const JavaArguments&)>;

  // Class path, name and signature as on the phone. A method that isn't there is logged and gives nothing.
  JavaValue call(std::string_view classPath, std::string_view name, std::string_view signature,
                 const JavaArguments& arguments = {});
  void define(std::string_view classPath, std::string_view name, std::string_view signature, Method method);

  // Functions that the game exports to Java, by class and method. False when there is none of that name.
  using Export = std::function<void(const JavaArguments&)>;
  void exportMethod(std::string_view className, std::string_view method, Export function);
  bool callExport(std::string_view className, std::string_view method, const JavaArguments& arguments);

 private:
  std::map<std::string, Method, std::less<>> m_methods;
  std::map<std::string, Export, std::less<>> m_exports;
};

}  // namespace engine
