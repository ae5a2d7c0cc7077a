#pragma once
// Dates and spans in ticks of 100 ns since 0001-01-01, as stored and sent. A date does not know its
// zone: keep and compare UTC, convert only to show.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class TimeSpan {
public:
    constexpr TimeSpan() = default;
    constexpr explicit TimeSpan(std::int64_t ticks) : m_ticks(ticks) {}
    static TimeSpan FromSeconds(double seconds);
    static TimeSpan FromDays(int days);
    std::int64_t GetTicks() const { return m_ticks; }
    // Parts, all negative in a negative span.
    int Days() const;
    int Hours() const; // 0..23
    int Minutes() const;
    int Seconds() const;
    double TotalDays() const;
    double TotalHours() const;
    double TotalMinutes() const;
    double TotalSeconds() const;
    auto operator<=>(const TimeSpan&) const = default;

private:
    std::int64_t m_ticks = 0;
};

class DateTime {
public:
    constexpr DateTime() = default; // the minimum date
    constexpr explicit DateTime(std::int64_t ticks) : m_ticks(ticks) {}
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime UtcNow();
    static DateTime LocalNow();
    static DateTime FromUnixSeconds(double seconds);
    double ToUnixSeconds() const;
    DateTime ToLocal() const;

    std::int64_t GetTicks() const { return m_ticks; }
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const;
    int Minute() const;
    int Second() const;
    int DayOfYear() const;
    DateTime Date() const; // its midnight

    // ISO 8601 (read as UTC), "yyyyMMddHHmmss" or "MM/dd/yyyy HH:mm:ss".
    static std::optional<DateTime> Parse(std::string_view text);
    // yyyy MM dd HH mm ss and anything else as it stands: ToText("MM/dd/yyyy HH:mm:ss").
    std::string ToText(std::string_view format = "yyyy-MM-ddTHH:mm:ssZ") const;

    friend DateTime operator+(DateTime date, TimeSpan span) { return DateTime(date.m_ticks + span.GetTicks()); }
    friend DateTime operator-(DateTime date, TimeSpan span) { return DateTime(date.m_ticks - span.GetTicks()); }
    friend TimeSpan operator-(DateTime a, DateTime b) { return TimeSpan(a.m_ticks - b.m_ticks); }
    auto operator<=>(const DateTime&) const = default;

private:
    std::int64_t m_ticks = 0;
};

} // namespace engine
