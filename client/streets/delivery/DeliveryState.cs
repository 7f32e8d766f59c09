namespace Corvane.Streets;

public enum DeliveryState
{
    /// <summary>The scooter is at the order board.</summary>
    Waiting,

    MoveTo,

    /// <summary>The scooter is at the customer's building, where the rider hands over the goods.</summary>
    Delivered,

    MoveBack,
}
