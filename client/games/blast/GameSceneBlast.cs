using Corvane.World;

namespace Corvane.Games;

/// <summary>Tracks when the sorting yard next gets energy. Dispatches <see cref="TimerUpdated"/> when the energy or that time may have changed.</summary>
public sealed class GameSceneBlast : WorldComponent<GameSceneBlast>
{
    Timer? _timer;

    /// <summary>Dispatched when the amount of energy, its limit or the time of the next refill may have changed.</summary>
    public readonly record struct TimerUpdated : EventManager.IEvent;

    /// <summary>The start and the end of the wait for the next unit of energy. Null if the energy is full.</summary>
    public TimeRange? Range { get; private set; }

    public override void WorldLoaded()
    {
        Own(Inventory.BlastEnergyObserver.Follow(UpdateTimer));
        // A perk can raise the energy limit, so that energy that was full starts to refill.
        Own(Perks.Follow(UpdateTimer));
        Own(() => _timer?.Stop());
    }

    void UpdateTimer()
    {
        var energy = Inventory.InstanceReadonly.currency[CurrencyType.BlastEnergy];
        var period = energy.GetAccumulationDuration();
        Range = energy.IsFilled || period.IsZero ? null : TimeRange.FromStart(energy.Updated, period);
        Timer.SetTimeout(ref _timer, UpdateTimer, Range?.end);
        EventManager.Instance.Dispatch(new TimerUpdated());
    }
}
