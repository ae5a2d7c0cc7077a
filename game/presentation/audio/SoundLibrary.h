#pragma once
// Tells the engine of all sounds in assets/sounds: the events, and how their samples are made.
namespace SoundLibrary {
void Load(); // once a run
}
