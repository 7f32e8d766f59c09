namespace Corvane;

/// <summary>A day of the town week that rewards production in factories.</summary>
public class CoreEventFactoryDayData : CoreEventDayData
{
    /// <summary>The factor for the points of a product. The points are this factor times the square of the product's complexity.</summary>
    public float koef = 2.2f;

    public float Koef => koef;

    public override List<CoreEventBehaviour.Base> Behaviours => [new CoreEventBehaviour.Factory()];
}
