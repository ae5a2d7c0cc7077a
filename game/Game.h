#pragma once
// Everything of the game that is built by code and found by its path: bikes and tracks.
void DefineGame();
