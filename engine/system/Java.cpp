/*
 * Keeps two tables of functions, one for calls out to Java and one for calls from Java into the
 * game. A later entry under the same key replaces the earlier one.
 */
#include "engine/system/Java.h"

#include "engine/system/Log.h"

namespace engine {

namespace {

// The signature is part of the key, so overloads stay apart: "a/B", "run" and "(I)V" give
// "a/B.run(I)V".
std::string methodKey(std::string_view classPath, std::string_view name, std::string_view signature) {
  return std::string(classPath) + "." + std::string(name) + std::string(signature);
}

// Without a signature, a class has one export for each method name.
std::string exportKey(std::string_view className, std::string_view method) {
  return std::string(className) + "." + std::string(method);
}

}  // namespace

JavaValue Java::call(std::string_view classPath, std::string_view name, std::string_view signature,
                     const JavaArguments& arguments) {
  const std::string key = methodKey(classPath, name, signature);
  const auto found = m_methods.find(key);
  if (found == m_methods.end()) {
    log("No Java method %s", key.c_str());
    return {};
  }
  return found->second(arguments);
}

void Java::define(std::string_view classPath, std::string_view name, std::string_view signature,
                  Method method) {
  m_methods[methodKey(classPath, name, signature)] = std::move(method);
}

void Java::exportMethod(std::string_view className, std::string_view method, Export function) {
  m_exports[exportKey(className, method)] = std::move(function);
}

// A missing export shows only in the result, whereas `call` logs a missing method.
bool Java::callExport(std::string_view className, std::string_view method, const JavaArguments& arguments) {
  const auto found = m_exports.find(exportKey(className, method));
  if (found == m_exports.end()) return false;
  found->second(arguments);
  return true;
}

}  // namespace engine
