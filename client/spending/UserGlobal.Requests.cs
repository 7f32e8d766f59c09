namespace Corvane.Spending;

// Sends requests that cost something.
public static partial class UserGlobal
{
    /// <summary>Sends a request if the player can and wants to pay for it. Returns whether it was sent.</summary>
    /// <param name="items">What the request costs.</param>
    /// <param name="location">Where the player is, for analytics. Null if that is unknown.</param>
    /// <param name="timeout">The time from which paying is pointless, for example because a recipe is ready anyway. By default, there is none.</param>
    /// <param name="needConfirm">Whether to ask before diamonds are spent, if the player has turned this on in the settings.</param>
    /// <param name="speedupType">The price table for ending the wait until <paramref name="timeout"/>.</param>
    /// <param name="onRequestReady">Called immediately before the request is sent. Can still change the request.</param>
    public static async Task<bool> SendRequestIfEnough(
        IEnumerable<ItemStack> items, RequestBase request, LocationType? location,
        Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default, Action? onRequestReady = null)
    {
        ItemStack[] cost = [.. items];
        bool canPay = await EnsureEnough(cost, location, timeout, needConfirm, speedupType);
        if (!canPay)
            return false;
        // This only plays a sound, so it needn't wait until the request has succeeded.
        cost.PlaySpendResources();
        onRequestReady?.Invoke();
        await request;
        return true;
    }

    /// <summary>Sends a request if the player can and wants to pay for it. Returns the response, or null if the request wasn't sent.</summary>
    /// <inheritdoc cref="SendRequestIfEnough(IEnumerable{ItemStack}, RequestBase, LocationType?, Timestamp, bool, SpeedupType, Action?)"/>
    public static async Task<T?> SendRequestIfEnough<T>(
        IEnumerable<ItemStack> items, RequestBase<T> request, LocationType? location,
        Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default, Action? onRequestReady = null)
        where T : Response
    {
        bool isSent = await SendRequestIfEnough(items, (RequestBase)request, location, timeout, needConfirm, speedupType, onRequestReady);
        return isSent ? request.Response : null;
    }

    /// <summary>Sends a request if the player can and wants to pay diamonds for it. Returns whether it was sent.</summary>
    /// <inheritdoc cref="SendRequestIfEnough(IEnumerable{ItemStack}, RequestBase, LocationType?, Timestamp, bool, SpeedupType, Action?)"/>
    /// <param name="cash">The price in diamonds. Speed-ups must also pass <paramref name="timeout"/>, from which their final price is calculated.</param>
    public static Task<bool> SendRequestIfEnough(
        int cash, RequestBase request, LocationType? location,
        Timestamp timeout = default, bool needConfirm = true, SpeedupType speedupType = SpeedupType.Default) =>
        SendRequestIfEnough([ItemStack.Cash(cash)], request, location, timeout, needConfirm, speedupType, onRequestReady: () =>
        {
            // The price of a speed-up may have fallen while the player was being asked.
            if (request is ICashSpeedupRequest speedup)
                speedup.Cash = SharedUtils.GetSpeedupCashCost(timeout, speedupType);
        });
}
