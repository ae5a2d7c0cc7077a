#pragma once
// Named layers and what meets what. A game declares its own at start.
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

// The number of a layer, made when DefineLayer names it first; -1 for an unknown name.
int FindLayer(std::string_view name);
// Solid bodies and triggers of this layer touch those of the layers in `meets`; it is enough that one of two
// says so. Saying it again adds to it. The layer "Default", that of colliders without one, meets everything.
int DefineLayer(const std::string& name, std::initializer_list<const char*> meets = {});
bool DoLayersMeet(int a, int b);
std::uint32_t MeetsOf(int layer); // a bit for each layer

// A layer that wheels roll on.
void DefineGround(const std::string& layer);
std::uint32_t GroundLayers();

} // namespace engine
