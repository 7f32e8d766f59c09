using System.Runtime.InteropServices;

namespace Corvane;

/// <summary>
/// How long the machine has been on, the hours in which it slept included. .NET's own clocks stand still meanwhile on Linux
/// and macOS, and crops that ripened overnight would be green when the lid is opened.
/// </summary>
static partial class Uptime
{
    /// <summary>What the systems call CLOCK_BOOTTIME and CLOCK_MONOTONIC.</summary>
    const int LinuxClock = 7, MacClock = 6;

    public static long Milliseconds => OperatingSystem.IsWindows() ? Environment.TickCount64 : Read(OperatingSystem.IsMacOS() ? MacClock : LinuxClock);

    static long Read(int clock) => GetTime(clock, out var time) == 0 ? time.Seconds * 1000L + time.Nanoseconds / 1_000_000 : Environment.TickCount64;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out TimeSpec time);

    struct TimeSpec
    {
        public nint Seconds, Nanoseconds;
    }
}
