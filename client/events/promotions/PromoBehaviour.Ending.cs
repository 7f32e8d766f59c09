using Corvane.Spending;

namespace Corvane.Events;

// The server refuses requests that arrive after a promotion's end, and a refused request ends the connection. So these members
// check the time before anything is sent.
public partial class PromoBehaviour
{
    /// <summary>How much earlier than the promotion's end its timer is set, because timers are one second late.</summary>
    static readonly Duration TimerDelay = Duration.Seconds(1);

    /// <summary>Whether the promotion has started and its time isn't up. <see cref="IsActivePromo"/> stays true until an event's results were shown.</summary>
    public bool IsOpen => !IsDisposed && Progress is { } progress
        && (progress is not ITimedPromoProgress { HasTimeout: true } timed || timed is { StartTime.Passed: true, EndTime.Passed: false });

    /// <summary>The end of the promotion's time. Screens of the promotion subscribe to it and close; then the results are shown.</summary>
    public PromoEnd Ended => field ??= new(this);

    /// <summary>Sends a request that the server accepts only while the promotion runs, such as the start of a game or the purchase of a life.</summary>
    /// <remarks>
    /// Load data and ask the player before this call, because that takes time:
    /// <c>if (await promo.Send(new Promotions.StartMinigame { data = Data }) is not { } race) return;</c>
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

    /// <summary>Offers missing items to the player, and shows the payment if the request can be sent.</summary>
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

    // How a promotion ends:
    // 1. Ended.Raise closes the promotion's screens. Screens with rewards stay open until the player has closed them.
    // 2. OnCompleteTimer ends the promotion. An event with results shows them first. If the player is busy, an event ends later, when
    //    PromoSystem.TryFinishEvent is called.
    // Instead of results, the town week shows the last page of its newspaper: see CoreEventPromoBehaviour.OnPromoChanged.
    async Task End()
    {
        await Ended.Raise();
        if (!IsDisposed)
            OnCompleteTimer();
    }
}
