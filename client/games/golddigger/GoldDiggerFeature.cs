using Corvane.Events;

namespace Corvane.Games;

public sealed class GoldDiggerFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new PromoKind<GoldDiggerEventData>(data => new GoldDiggerEventBehavior(data))];
}
