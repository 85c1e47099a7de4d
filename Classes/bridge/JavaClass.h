#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <variant>

#include "engine/Host.h"
#include "engine/system/Java.h"

// The package of the app's Java classes.
inline constexpr std::string_view JAVA_PACKAGE = "com/tidewick/yoskakelpmoor2/";

// One class of the app's Java side. The method's signature follows from the types that are passed and
// expected, so the two can't disagree.
class JavaClass {
 public:
  explicit constexpr JavaClass(std::string_view name) : m_name(name) {}

  // A method that isn't there gives an empty text, false or 0.
  template <class Result = void, class... Arguments>
  Result call(std::string_view method, const Arguments&... arguments) const {
    const std::string signature =
        "(" + (std::string() + ... + typeName<Arguments>()) + ")" + typeName<Result>();
    const engine::JavaValue value =
        engine::host().java().call(std::string(JAVA_PACKAGE) + std::string(m_name), method, signature,
                                   {engine::JavaValue(arguments)...});
    if constexpr (!std::is_void_v<Result>) {
      const Result* result = std::get_if<Result>(&value);
      return result ? *result : Result{};
    }
  }

 private:
  template <class T>
  static std::string typeName() {
    if constexpr (std::is_void_v<T>) return "V";
    if constexpr (std::is_same_v<T, bool>) return "Z";
    if constexpr (std::is_same_v<T, int>) return "I";
    if constexpr (std::is_same_v<T, double>) return "D";
    if constexpr (std::is_same_v<T, std::string>) return "Ljava/lang/String;";
  }

  std::string_view m_name;
};
