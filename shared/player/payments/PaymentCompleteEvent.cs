namespace Corvane;

/// <summary>Raised when the player has received a purchase for real money.</summary>
public readonly record struct PaymentCompleteEvent(IPurchasable purchasable) : IServerEvent;
