#pragma once
// Lets a rider do one of its special moves to another now, wherever the two are and whatever it would cost.
class Vehicle;

void TryMove(Vehicle& attacker, Vehicle& victim, int ability); // by its place in the rider's list
void TryKick(Vehicle& attacker, Vehicle& victim);              // likewise
