namespace Corvane;

/// <summary>The player has paid for something and got it.</summary>
public readonly record struct PaymentCompleteEvent(IPurchasable purchasable) : IServerEvent;
