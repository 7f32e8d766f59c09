namespace Corvane.Events;

/// <summary>The week in which the whole town works for one aim.</summary>
public sealed class TownWeekFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new PromoKind<CoreEventPromoData>(data => new CoreEventPromoBehaviour(data))];
}
