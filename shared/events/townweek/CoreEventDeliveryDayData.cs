namespace Corvane;

/// <summary>A day that rewards orders.</summary>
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
