#include "DateTime.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

namespace engine {

namespace {

constexpr std::int64_t TicksPerSecond = 10'000'000;
constexpr std::int64_t TicksPerMinute = 60 * TicksPerSecond;
constexpr std::int64_t TicksPerHour = 60 * TicksPerMinute;
constexpr std::int64_t TicksPerDay = 24 * TicksPerHour;
constexpr std::int64_t DaysTo1970 = 719'162;

using std::chrono::year_month_day;

year_month_day Calendar(std::int64_t ticks) {
    return std::chrono::sys_days(std::chrono::days(ticks / TicksPerDay - DaysTo1970));
}

std::int64_t DaysAt(const year_month_day& day) {
    return std::chrono::sys_days(day).time_since_epoch().count() + DaysTo1970;
}

int Part(std::int64_t ticks, std::int64_t unit, std::int64_t count) { return static_cast<int>(ticks / unit % count); }

// Takes numbers and fixed characters off the front of a text.
class Scanner {
public:
    explicit Scanner(std::string_view text) : m_text(text) {}
    bool Number(int digits, int& value) {
        if (m_text.size() < static_cast<std::size_t>(digits)) return false;
        value = 0;
        for (int i = 0; i < digits; ++i) {
            if (m_text[i] < '0' || m_text[i] > '9') return false;
            value = value * 10 + (m_text[i] - '0');
        }
        m_text.remove_prefix(digits);
        return true;
    }
    bool OneOf(std::string_view letters) {
        if (m_text.empty() || letters.find(m_text[0]) == letters.npos) return false;
        m_text.remove_prefix(1);
        return true;
    }
    // Digits behind the decimal point, as ticks; what is finer is dropped.
    std::int64_t Fraction() {
        std::int64_t ticks = 0, unit = TicksPerSecond / 10;
        for (int digit = 0; Number(1, digit); unit /= 10) ticks += digit * unit;
        return ticks;
    }
    bool IsAtEnd() const { return m_text.empty(); }

private:
    std::string_view m_text;
};

struct Moment {
    int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0;
    std::int64_t ticks = 0; // fraction, and how far the zone is from UTC
    std::optional<DateTime> ToDate() const {
        const year_month_day date = std::chrono::year(year) / month / day;
        if (!date.ok() || year < 1 || hour > 23 || minute > 59 || second > 59) return {};
        return DateTime(DateTime(year, month, day, hour, minute, second).GetTicks() + ticks);
    }
};

bool ReadZone(Scanner& text, Moment& moment) {
    if (text.OneOf("Zz")) return true;
    const bool isEast = text.OneOf("+");
    if (!isEast && !text.OneOf("-")) return true;
    int hours = 0, minutes = 0;
    if (!text.Number(2, hours)) return false;
    text.OneOf(":");
    if (!text.IsAtEnd() && !text.Number(2, minutes)) return false;
    moment.ticks += (isEast ? -1 : 1) * (hours * TicksPerHour + minutes * TicksPerMinute);
    return true;
}

bool ReadIso(Scanner text, Moment& moment) {
    if (!text.Number(4, moment.year) || !text.OneOf("-") || !text.Number(2, moment.month) || !text.OneOf("-") ||
        !text.Number(2, moment.day))
        return false;
    if (text.IsAtEnd()) return true;
    if (!text.OneOf("Tt ") || !text.Number(2, moment.hour) || !text.OneOf(":") || !text.Number(2, moment.minute))
        return false;
    if (text.OneOf(":") && !text.Number(2, moment.second)) return false;
    if (text.OneOf(".,")) moment.ticks = text.Fraction();
    return ReadZone(text, moment) && text.IsAtEnd();
}

bool ReadCompact(Scanner text, Moment& moment) {
    return text.Number(4, moment.year) && text.Number(2, moment.month) && text.Number(2, moment.day) &&
           text.Number(2, moment.hour) && text.Number(2, moment.minute) && text.Number(2, moment.second) &&
           text.IsAtEnd();
}

bool ReadGeneral(Scanner text, Moment& moment) {
    if (!text.Number(2, moment.month) || !text.OneOf("/") || !text.Number(2, moment.day) || !text.OneOf("/") ||
        !text.Number(4, moment.year))
        return false;
    if (text.IsAtEnd()) return true;
    return text.OneOf(" ") && text.Number(2, moment.hour) && text.OneOf(":") && text.Number(2, moment.minute) &&
           text.OneOf(":") && text.Number(2, moment.second) && text.IsAtEnd();
}

} // namespace

TimeSpan TimeSpan::FromSeconds(double seconds) { return TimeSpan(std::llround(seconds * TicksPerSecond)); }
TimeSpan TimeSpan::FromDays(int days) { return TimeSpan(days * TicksPerDay); }
int TimeSpan::Days() const { return static_cast<int>(m_ticks / TicksPerDay); }
int TimeSpan::Hours() const { return Part(m_ticks, TicksPerHour, 24); }
int TimeSpan::Minutes() const { return Part(m_ticks, TicksPerMinute, 60); }
int TimeSpan::Seconds() const { return Part(m_ticks, TicksPerSecond, 60); }
double TimeSpan::TotalDays() const { return static_cast<double>(m_ticks) / TicksPerDay; }
double TimeSpan::TotalHours() const { return static_cast<double>(m_ticks) / TicksPerHour; }
double TimeSpan::TotalMinutes() const { return static_cast<double>(m_ticks) / TicksPerMinute; }
double TimeSpan::TotalSeconds() const { return static_cast<double>(m_ticks) / TicksPerSecond; }

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second)
    : m_ticks(DaysAt(std::chrono::year(year) / month / day) * TicksPerDay + hour * TicksPerHour +
              minute * TicksPerMinute + second * TicksPerSecond) {}

DateTime DateTime::UtcNow() {
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TicksPerSecond>>;
    const auto since1970 = std::chrono::system_clock::now().time_since_epoch();
    return DateTime(DaysTo1970 * TicksPerDay + std::chrono::duration_cast<Ticks>(since1970).count());
}
DateTime DateTime::LocalNow() { return UtcNow().ToLocal(); }

DateTime DateTime::FromUnixSeconds(double seconds) {
    return DateTime(DaysTo1970 * TicksPerDay + TimeSpan::FromSeconds(seconds).GetTicks());
}
double DateTime::ToUnixSeconds() const {
    return static_cast<double>(m_ticks - DaysTo1970 * TicksPerDay) / TicksPerSecond;
}

DateTime DateTime::ToLocal() const {
    const auto time = static_cast<std::time_t>(std::floor(ToUnixSeconds()));
    std::tm local{};
    if (!localtime_r(&time, &local)) return *this;
    return DateTime(std::max<std::int64_t>(0, m_ticks + local.tm_gmtoff * TicksPerSecond));
}

int DateTime::Year() const { return static_cast<int>(Calendar(m_ticks).year()); }
int DateTime::Month() const { return static_cast<int>(static_cast<unsigned>(Calendar(m_ticks).month())); }
int DateTime::Day() const { return static_cast<int>(static_cast<unsigned>(Calendar(m_ticks).day())); }
int DateTime::Hour() const { return Part(m_ticks, TicksPerHour, 24); }
int DateTime::Minute() const { return Part(m_ticks, TicksPerMinute, 60); }
int DateTime::Second() const { return Part(m_ticks, TicksPerSecond, 60); }
int DateTime::DayOfYear() const { return (*this - DateTime(Year(), 1, 1)).Days() + 1; }
DateTime DateTime::Date() const { return DateTime(m_ticks - m_ticks % TicksPerDay); }

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    for (const auto read : {ReadIso, ReadCompact, ReadGeneral})
        if (Moment moment; read(Scanner(text), moment)) return moment.ToDate();
    return {};
}

std::string DateTime::ToText(std::string_view format) const {
    struct Field {
        std::string_view name;
        int value;
    };
    const Field fields[] = {{"yyyy", Year()}, {"MM", Month()},  {"dd", Day()},
                            {"HH", Hour()},   {"mm", Minute()}, {"ss", Second()}};
    std::string text;
    while (!format.empty()) {
        std::size_t taken = 1;
        for (const Field& field : fields)
            if (format.starts_with(field.name)) {
                taken = field.name.size();
                char digits[16];
                std::snprintf(digits, sizeof digits, "%0*d", static_cast<int>(taken), field.value);
                text += digits;
                break;
            }
        if (taken == 1) text += format[0];
        format.remove_prefix(taken);
    }
    return text;
}

} // namespace engine
