#include "LoadingCanvas.h"

#include "engine/core/TemplateFile.h"

REGISTER_COMPONENT(LoadingCanvas)

void LoadingCanvas::OnCreate() { ClaimInstance(Instance); }

void LoadingCanvas::ShowLoadingScreen(bool) {}
