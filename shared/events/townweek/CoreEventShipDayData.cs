/*
 * Turns three point values into the rules that CoreEventPromoProgress tries on an action, adding
 * up the points of those that match.
 */
namespace Corvane;

/// <summary>A day of the town week that rewards work at the port.</summary>
public class CoreEventShipDayData : CoreEventDayData
{
    public int sendShipPoints;
    public int fillContainerPoints;
    public int receiveItemsPoints;

    public int SendShipPoints => sendShipPoints;
    public int FillContainerPoints => fillContainerPoints;
    public int ReceiveItemsPoints => receiveItemsPoints;

    /// <summary>
    /// Each read builds new rules from the current field values.
    /// </summary>
    public override List<CoreEventBehaviour.Base> Behaviours =>
    [
        new CoreEventBehaviour.Simple<EventType>(sendShipPoints, EventType.Send),
        new CoreEventBehaviour.FillShip(fillContainerPoints),
        new CoreEventBehaviour.ReceiveShip(receiveItemsPoints),
    ];

    /// <summary>
    /// Behaviours passes only Send to a rule; filling and receiving have rule classes of their own.
    /// </summary>
    public enum EventType
    {
        Fill = 0,
        Send = 1,
        Receive = 2,
    }
}
