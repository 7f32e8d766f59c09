namespace Corvane;

/// <summary>A day of the great event that rewards the port.</summary>
public class CoreEventShipDayData
{
    public enum EventType
    {
        Fill = 0,
        Send = 1,
        Receive = 2,
    }
}
