/*
 * Pairs the event's data type with a factory for its behavior.
 */
using Corvane.Events;

namespace Corvane.Games;

/// <summary>Registers the digging event.</summary>
public sealed class GoldDiggerFeature : Feature
{
    /// <summary>
    /// Each read creates a new PromoKind.
    /// </summary>
    public override IEnumerable<IFeaturePart> Parts => [new PromoKind<GoldDiggerEventData>(data => new GoldDiggerEventBehavior(data))];
}
