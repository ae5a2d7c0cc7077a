#pragma once
// Rigs for experiments that are still empty: a place to begin.
#include "game/shell/popups/UiPopup.h"

class TestCompression : public engine::Component {};
class TestPopup1 : public UiPopup {};
class TestPopup2 : public UiPopup {};
class DeleteUser : public engine::Component {};
