using Corvane.Modules;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Knows when the next pair of gloves for the sorting yard is dry, and tells those who count down to it.</summary>
public sealed class GameSceneBlast : WorldComponent<GameSceneBlast>
{
    Timer? _timer;

    /// <summary>There is another pair, or one less, or it takes another time.</summary>
    public readonly record struct TimerUpdated : EventManager.IEvent;

    /// <summary>In which the next pair dries. None while there are as many as can be.</summary>
    public TimeRange? Range { get; private set; }

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        Own(Inventory.BlastEnergyObserver.Follow(UpdateTimer));
        // One of them lets the player have more gloves.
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
