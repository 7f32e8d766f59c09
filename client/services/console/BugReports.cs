namespace Corvane.Services;

/// <summary>Lets developers send bug reports from the game.</summary>
/// <param name="HasAddress">Returns whether this build has an address for bug reports.</param>
/// <param name="Open">Opens a window for the description, and then sends the report.</param>
/// <param name="Send">Sends a report with this description, without opening a window.</param>
public sealed record BugReports(Func<bool> HasAddress, Action Open, Func<string, Task> Send) : IFeaturePart
{
    /// <summary>Sends bug reports. Null if this build has no address for them.</summary>
    public static BugReports? Current => Features.All<BugReports>().FirstOrDefault(reports => reports.HasAddress());
}
