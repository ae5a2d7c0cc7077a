#include "ImportCSVFile.h"

#include "FileManager.h"
#include "engine/core/TemplateFile.h"
#include "engine/text/Localisation.h"

using OzyX::FileDownloadCheckPoint;

REGISTER_COMPONENT(ImportCSVFile)

void ImportCSVFile::OnStart() {
    ImportAll();
    FileManager::Instance->HandleFileDownloadSuccess.Add(this, &ImportCSVFile::HandleFileDownloadSuccess);
}

void ImportCSVFile::HandleFileDownloadSuccess(FileDownloadCheckPoint aCheckPoint) {
    if (aCheckPoint != FileDownloadCheckPoint::eGameLaunchCheckPoint) return;
    FileManager::Instance->HandleFileDownloadSuccess.Remove(this, &ImportCSVFile::HandleFileDownloadSuccess);
    ImportAll();
}

void ImportCSVFile::ImportAll() const {
    for (const std::string& name : WebServiceURL)
        FileManager::Instance->GetFileData("", name, false,
                                           [](const std::string& text, bool) { AddLocalizeFile(text); });
}

void ImportCSVFile::AddLocalizeFile(const std::string& aCSVfile) {
    engine::Localisation& texts = engine::Localisation::Get();
    texts.Merge(aCSVfile);
    texts.SetLanguage(texts.m_language); // so that labels on the screen show them
}
