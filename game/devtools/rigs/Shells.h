#pragma once
// Empty components, as a start for experiments.
#include "game/shell/popups/UiPopup.h"

class TestCompression : public engine::Component {};
class TestPopup1 : public UiPopup {};
class TestPopup2 : public UiPopup {};
class DeleteUser : public engine::Component {};
