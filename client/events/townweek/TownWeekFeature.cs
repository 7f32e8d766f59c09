namespace Corvane.Events;

/// <summary>Registers the town week, an event with a newspaper article for each day.</summary>
public sealed class TownWeekFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts => [new PromoKind<CoreEventPromoData>(data => new CoreEventPromoBehaviour(data))];
}
