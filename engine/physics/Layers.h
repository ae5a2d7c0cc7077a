#pragma once
// Named layers and what meets what. A game declares its own at start.
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// The number of a layer, made at its first use by DefineLayer; -1 for one that nobody defined.
int FindLayer(std::string_view name);
// `meets` names the layers with which its solid bodies touch; both sides must agree or either may say so.
int DefineLayer(const std::string& name, std::initializer_list<const char*> meets = {});
bool DoLayersMeet(int a, int b);

} // namespace engine
