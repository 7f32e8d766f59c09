namespace Corvane;

/// <summary>A day of the town week that rewards completed orders.</summary>
public class CoreEventDeliveryDayData : CoreEventDayData
{
    public int deliveryPoints;

    public override List<CoreEventBehaviour.Base> Behaviours =>
        [new CoreEventBehaviour.Simple<EventType>(deliveryPoints, EventType.Delivery)];

    public enum EventType
    {
        Delivery = 0,
    }
}
