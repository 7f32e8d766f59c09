using Corvane.Events;

namespace Corvane.Games;

/// <summary>Races of Ocean's plane over the river.</summary>
public sealed class PlaneRunnerFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new PromoKind<PlaneEventData>(data => new PlaneEventPromoBehaviour(data))];
}
