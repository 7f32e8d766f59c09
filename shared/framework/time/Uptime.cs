using System.Runtime.InteropServices;

namespace Corvane;

/// <summary>The time since the machine was started, including the time in which it slept.</summary>
/// <remarks>On Linux and macOS, .NET's own clocks stop while the machine sleeps, so crops wouldn't grow overnight.</remarks>
static partial class Uptime
{
    /// <summary>The numbers of CLOCK_BOOTTIME on Linux and CLOCK_MONOTONIC on macOS.</summary>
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
