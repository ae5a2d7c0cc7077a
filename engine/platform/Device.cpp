/*
 * Collects facts about a Linux machine and passes requests on to its desktop. The facts are read
 * once, when first asked for, and kept in one record that the whole process shares; later setters
 * change that record, not the machine. The device id is a hash over a secret and the user's
 * number. Browser, clipboard and screen saver are reached only while SDL's video part is running.
 */
#include "Device.h"

#include "engine/core/Log.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"

#include <SDL.h>
#include <sys/sysinfo.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <cstdlib>
#include <ctime>
#include <optional>

namespace engine {

namespace {

// The value of a key in files such as /proc/cpuinfo and /etc/os-release.
std::string ValueIn(const std::string& text, const std::string& key) {
    const auto found = text.find(key);
    if (found == text.npos) return {};
    // Quotes count as padding, so PRETTY_NAME="Some Linux 1" gives Some Linux 1. A newline does
    // not, so a key without a value gives an empty text instead of the next line.
    const auto start = text.find_first_not_of(" \t=:\"", found + key.size());
    const auto end = text.find_first_of("\"\n", start);
    return start == text.npos ? std::string() : text.substr(start, end - start);
}

std::string FirstLine(const std::string& file) {
    const std::string text = ReadFile(file);
    return text.substr(0, text.find('\n'));
}

// The id gives access to the device's account, so it needs a secret: the machine's, or one made once.
std::string FindSecret() {
    const std::string file = DataFolder() + "device";
    // The machine's own id wins over the file. Only when both are empty is a new secret made and
    // written, so that the next run finds the same one.
    for (const std::string& known : {FirstLine("/etc/machine-id"), ReadFile(file)})
        if (!known.empty()) return known;
    const std::string secret = RandomKey();
    WriteFile(file, secret);
    return secret;
}

std::string ReadLanguage() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value) {
            // "de_DE.UTF-8" gives "de". C.UTF-8 and POSIX are cut to "C." and "PO", which name no
            // language, hence English.
            const std::string language = std::string(value).substr(0, 2);
            return language == "C" || language == "C." || language == "PO" ? "en" : language;
        }
    return "en";
}

Device Ask() {
    Device device;
    struct sysinfo memory{};
    // totalram counts units of mem_unit bytes, not bytes. If the call fails, the size stays 0.
    if (sysinfo(&memory) == 0)
        device.memoryMegabytes = static_cast<int>(memory.totalram * memory.mem_unit / (1024 * 1024));
    utsname kernel{};
    uname(&kernel);
    device.name = kernel.nodename;
    device.systemFamily = kernel.sysname;
    device.system = ValueIn(ReadFile("/etc/os-release"), "PRETTY_NAME");
    if (device.system.empty()) device.system = std::string(kernel.sysname) + " " + kernel.release;
    device.processor = ValueIn(ReadFile("/proc/cpuinfo"), "model name");
    device.model = FirstLine("/sys/class/dmi/id/product_name");
    if (device.model.empty()) device.model = "PC";
    device.id = MakeDeviceId(FindSecret(), getuid());
    device.language = ReadLanguage();
    return device;
}

Device& Known() {
    static Device device = Ask();
    return device;
}

} // namespace

const Device& GetDevice() { return Known(); }
void SetDevice(const Device& device) { Known() = device; }

// The machine's own id must not leave it, so only a fingerprint of it does. The machine's first user keeps the id that
// everybody on it once had.
std::string MakeDeviceId(const std::string& secret, unsigned user) {
    // User 1001 adds "/1001", while 1000 and all lower numbers add nothing and so share one id.
    const std::string further = user > 1000 ? "/" + std::to_string(user) : "";
    return Fingerprint(GetAppInfo().id + secret + further).substr(0, 32);
}

// Number 0 adds no suffix, which gives the same id as user 1000.
void ShareDeviceId() { Known().id = MakeDeviceId(FindSecret(), 0); }

const AppInfo& GetAppInfo() {
    static const AppInfo info;
    return info;
}

double GetProcessorSeconds() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

void OpenAddress(const std::string& address) {
    for (const char* scheme : {"https://", "http://", "mailto:"})
        if (address.starts_with(scheme)) {
            if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_OpenURL(address.c_str()) != 0)
                LogWarning("No program opened " + address + ": " + SDL_GetError());
            return;
        }
    LogWarning("Only web and mail addresses are opened, not " + address);
}

void SetClipboard(const std::string& text) {
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

void KeepAwake(bool isOn) {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    if (isOn) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}

} // namespace engine
