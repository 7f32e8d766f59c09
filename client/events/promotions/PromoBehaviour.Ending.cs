using Corvane.Spending;

namespace Corvane.Events;

// The rules refuse whatever comes too late, and what they refuse ends the run. So nothing is sent that they wouldn't take.
public partial class PromoBehaviour
{
    /// <summary>Scheduled callbacks come in the second after their moment.</summary>
    static readonly Duration TimerDelay = Duration.Seconds(1);

    /// <summary>It has begun, and its time isn't up. What <see cref="IsActivePromo"/> says also holds until an event is summed up.</summary>
    public bool IsOpen => !IsDisposed && Progress is { } progress
        && (progress is not ITimedPromoProgress { HasTimeout: true } timed || timed is { StartTime.Passed: true, EndTime.Passed: false });

    /// <summary>Its time is up. Its windows follow that; when they are gone, the end is shown.</summary>
    public PromoEnd Ended => field ??= new(this);

    /// <summary>
    /// Sends what can only be done while it runs, also what is bought for it alone, such as lives. Load and ask everything else before:
    /// <c>if (await promo.Send(new Promotions.StartMinigame { data = Data }) is not { } race) return;</c>
    /// </summary>
    /// <param name="request">What the player does.</param>
    /// <param name="cost">What it costs. The player is asked, and offered what is missing, as by <see cref="UserGlobal"/>.</param>
    /// <param name="location">Where the player is, for the statistics.</param>
    /// <returns>Null when nothing was sent and nothing spent: the player doesn't want to, or the time was up by then.</returns>
    public async Task<T?> Send<T>(RequestBase<T> request, IEnumerable<ItemStack>? cost = null, LocationType? location = null) where T : Response =>
        await MaySend(cost, location) ? await request : null;

    /// <inheritdoc cref="Send{T}"/>
    /// <returns>Whether it was sent.</returns>
    public async Task<bool> Send(RequestBase request, IEnumerable<ItemStack>? cost = null, LocationType? location = null)
    {
        if (!await MaySend(cost, location))
            return false;
        await request;
        return true;
    }

    async Task<bool> MaySend(IEnumerable<ItemStack>? cost, LocationType? location)
    {
        ItemStack[] price = [.. cost ?? []];
        if (!IsOpen || price.Length > 0 && !await UserGlobal.EnsureEnough(price, location) || !IsOpen)
            return false;
        price.PlaySpendResources();
        return true;
    }

    // From here to the rewards:
    // 1. Ended.Raise: whoever follows the end leaves, one after another. Before that, players look at what they have just got.
    // 2. OnCompleteTimer: an offer ends at once (Complete, which sends CompletePromo). An event ends only on the main screen, and while no
    //    AutoScreenSystem.Lock is held. Whoever is busy meets it afterwards, since PromoSystem.TryFinishEvent is one of the AutoScreens.
    // 3. CheckPromoFinish: an event with something to count up goes through FinalizeEvent. FinalizeEventInternal asks how everybody stands,
    //    sends SummarizeEvent and shows its awards; then Complete, as for an offer, while the player still looks at them.
    // The town week has a last page instead: CoreEventPromoBehaviour.OnPromoChanged.
    async Task End()
    {
        await Ended.Raise();
        if (!IsDisposed)
            OnCompleteTimer();
    }
}
