using Corvane.Shell;

namespace Corvane.Services;

/// <summary>The player's accounts with other services.</summary>
public sealed class AccountsFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        // Whoever chooses the other town gets its chests and levels, not those of this one.
        new AutoScreen(110, () => SocialController.FirstPlatformWithConflict()?.ResolveConflict()) { OverScreens = true, DuringTutorials = true },
    ];
}
