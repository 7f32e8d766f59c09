namespace Corvane.Streets;

public enum DeliveryState
{
    /// <summary>The scooter stands at the order board.</summary>
    Waiting,

    MoveTo,

    /// <summary>The goods are handed over.</summary>
    Delivered,

    MoveBack,
}
