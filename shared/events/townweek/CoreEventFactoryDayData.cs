namespace Corvane;

/// <summary>A day that rewards the workshops.</summary>
public class CoreEventFactoryDayData : CoreEventDayData
{
    /// <summary>Points for the squared complexity of what is made.</summary>
    public float koef = 2.2f;

    public float Koef => koef;

    public override List<CoreEventBehaviour.Base> Behaviours => [new CoreEventBehaviour.Factory()];
}
