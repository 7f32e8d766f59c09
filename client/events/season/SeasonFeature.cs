using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Events;

/// <summary>Registers the season, with its tasks and awards.</summary>
public sealed class SeasonFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Events, 600, () => new SeasonPassButton()),
        new HomeComponent(() => new GameSceneSeasonPass()),
        // The end of the season must be shown before the chests that it gave are opened, so its order is lower than theirs.
        new AutoScreen(300, () => GameSceneSeasonPass.Get() is { FinishedData: not null } season ? season.TryShowWindow() : null) { DuringTutorials = true },
        new AutoScreen(700, () => GameSceneSeasonPass.Get() is { NeedToShowWindow: true } season ? season.TryShowWindow() : null),
    ];
}
