using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Registers the choice between two towns. It opens automatically if the player's account is already linked to another town.</summary>
public sealed class AccountsFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        // The choice opens before chests and new levels, because these belong to the current town, which the player may give up.
        new AutoScreen(110, () => SocialController.FirstPlatformWithConflict()?.ResolveConflict()) { OverScreens = true, DuringTutorials = true },
    ];
}
