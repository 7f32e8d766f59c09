using Corvane.Spending;

namespace Corvane.Events;

// Sends the promotion's requests. The server refuses most of them after the promotion's end, and a refused request ends the connection. So the time is
// checked before anything is sent.
public partial class PromoBehaviour
{
    /// <summary>Whether the promotion has started and its time isn't up. <see cref="IsActivePromo"/> stays true until an event's results were shown.</summary>
    public bool IsOpen => !IsDisposed && Progress switch
    {
        null => false,
        ITimedPromoProgress { HasTimeout: true } timed => timed.StartTime.Passed && !timed.EndTime.Passed,
        _ => true,
    };

    /// <summary>Sends a request that the server accepts only while the promotion runs, such as the start of a game or the purchase of a life.</summary>
    /// <remarks>
    /// Load data and ask the player before this call, because that takes time:
    /// <c>var race = await promo.Send(new Promotions.StartMinigame { data = Data }); if (race == null) return;</c>
    /// </remarks>
    /// <param name="cost">The price of the request. If the player can't pay it, the missing items are offered, as by <see cref="UserGlobal"/>.</param>
    /// <returns>The response. Null if nothing was sent or spent, because the player declined or the time was up.</returns>
    public async Task<T?> Send<T>(RequestBase<T> request, IEnumerable<ItemStack>? cost = null, LocationType? location = null) where T : Response
    {
        bool isReady = await Prepare(cost, location);
        return isReady ? await request : null;
    }

    /// <inheritdoc cref="Send{T}"/>
    /// <returns>True if the request was sent.</returns>
    public async Task<bool> Send(RequestBase request, IEnumerable<ItemStack>? cost = null, LocationType? location = null)
    {
        bool isReady = await Prepare(cost, location);
        if (isReady)
            await request;
        return isReady;
    }

    /// <summary>Offers missing items to the player, and plays the sound of the payment if the request can be sent.</summary>
    /// <returns>False if the request must not be sent, because the player can't pay or the time is up.</returns>
    async Task<bool> Prepare(IEnumerable<ItemStack>? cost, LocationType? location)
    {
        ItemStack[] price = [.. cost ?? []];
        if (!IsOpen)
            return false;
        if (price.Length > 0)
        {
            bool canPay = await UserGlobal.EnsureEnough(price, location);
            // The time may have run out while the player bought the missing items.
            if (!canPay || !IsOpen)
                return false;
        }
        price.PlaySpendResources();
        return true;
    }
}
