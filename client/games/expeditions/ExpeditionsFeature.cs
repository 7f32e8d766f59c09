using Corvane.Shell;

namespace Corvane.Games;

/// <summary>Journeys to other places.</summary>
public sealed class ExpeditionsFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new LoginStep(800, ExpeditionSystem.Init), new ExpeditionOrigin()];
}
