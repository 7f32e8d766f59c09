namespace Corvane;

/// <summary>A day of the great event that rewards orders.</summary>
public class CoreEventDeliveryDayData
{
    public enum EventType
    {
        Delivery = 0,
    }
}
