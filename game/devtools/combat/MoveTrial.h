#pragma once
// Makes a rider play a move on another at once: brings them together and fills the hype that the move costs.
class Vehicle;

void TryMove(Vehicle& attacker, Vehicle& victim, int ability); // index in the attacker's abilities
void TryKick(Vehicle& attacker, Vehicle& victim);              // no hype needed
