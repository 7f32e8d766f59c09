using Corvane.World;

namespace Corvane.Streets;

/// <summary>The scooter that brings orders to their people.</summary>
public sealed class DeliveryFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new HomeComponent(() => new GameSceneDelivery())];
}
