#pragma once
// What the game may ask of the machine it runs on.
#include <string>

namespace engine {

struct Device {
    int memoryMegabytes = 0;
    std::string graphics, processor, system, systemFamily, model, name, type = "Desktop", id; // the id stays the same
    std::string language;                                                                     // "en"
    int pixelsWide = 1280, pixelsHigh = 720;
    float dpi = 96;
    bool hasFastGraphics = false; // real hardware, not drawn by the processor
};
const Device& GetDevice();
void SetDevice(const Device& device);                               // tests
std::string MakeDeviceId(const std::string& secret, unsigned user); // people who share a machine have an account each
void ShareDeviceId(); // from now on all users of the machine have the first one's id, as in older versions

struct AppInfo {
    std::string version = "1.0.0", id = "com.halvard.grindlap", name = "Grindlap", company = "Halvard";
};
const AppInfo& GetAppInfo();

double GetProcessorSeconds(); // that the game has taken so far, on all cores

void OpenAddress(const std::string& address); // web or mail, http, https and mailto only
void SetClipboard(const std::string& text);
void KeepAwake(bool isOn);

} // namespace engine
