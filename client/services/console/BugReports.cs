namespace Corvane.Services;

/// <summary>Where developers read what is wrong with the game.</summary>
/// <param name="AreRead">False in builds that name no such place.</param>
/// <param name="Open">Asks for a few words, and sends them.</param>
/// <param name="Send">Sends these words without asking.</param>
public sealed record BugReports(Func<bool> AreRead, Action Open, Func<string, Task> Send) : IFeaturePart
{
    /// <summary>Null when nobody reads any.</summary>
    public static BugReports? Current => Features.All<BugReports>().FirstOrDefault(reports => reports.AreRead());
}
