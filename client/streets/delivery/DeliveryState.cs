namespace Corvane.Streets;

public enum DeliveryState
{
    /// <summary>The scooter is at the order board.</summary>
    Waiting,

    MoveTo,

    /// <summary>The scooter is in the street near the customer's building. The rider hands over the goods.</summary>
    Delivered,

    MoveBack,
}
