using Corvane.World;

namespace Corvane.Streets;

/// <summary>Registers the scooter that delivers completed orders.</summary>
public sealed class DeliveryFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new HomeComponent(() => new GameSceneDelivery())];
}
