using Corvane.Network;
using Corvane.Services;
using Corvane.Shell;

namespace Cheats;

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
        new LoginStep(2000, CheatModeBehavior.WatchOnce),
        new LoginStep(2010, ProfilePrefs.SaveLogin),
    ];
}
