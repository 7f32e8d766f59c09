using Corvane.Network;
using Corvane.Services;
using Corvane.Shell;

namespace Cheats;

/// <summary>Registers the tools of developers, such as cheats. Most only appear in builds with the flag <c>Cheat</c> in <c>AppVersion.json</c>.</summary>
public sealed class CheatsFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new ConsolePart(() => new RootCheats()),
        new ConsolePart(() => new TestSpawner()),
        new FpsCounter(),
        new IdleStatus(),
        new PayTimeStatus(),
        new ServerPicker(AdminScreen.Show),
        new BugReports(() => SlackUtils.IsEnabled, BugReport.Open, message => new BugReport(message).Send()),
        new LoginStep(order: 2000, CheatModeBehavior.WatchOnce), // This and the next one run after the login steps of all other features.
        new LoginStep(order: 2010, ProfilePrefs.SaveLogin),
    ];
}
