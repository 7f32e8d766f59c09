using Corvane.Shell;

namespace Corvane.Services;

/// <summary>Registers the choice between two towns. It opens automatically if the player's account is already linked to another town.</summary>
public sealed class AccountsFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        // This comes before chests and new levels, because those of the current town don't matter if the player chooses the other one.
        new AutoScreen(110, () => SocialController.FirstPlatformWithConflict()?.ResolveConflict()) { OverScreens = true, DuringTutorials = true },
    ];
}
