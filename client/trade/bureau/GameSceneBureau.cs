using Corvane.Network;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Starts the bureau's series of orders when they are due. Its other part opens the bureau's chests.</summary>
/// <remarks>The first series is due when the player gets the bureau. Each series is followed by a pause, and then the next one is due.</remarks>
public sealed partial class GameSceneBureau : WorldComponent<GameSceneBureau>
{
    /// <summary>Ends at <see cref="NextChange"/>.</summary>
    Timer? _timer;

    /// <summary>Raised when a series of orders has started or ended automatically.</summary>
    public readonly record struct TimerComplete : EventManager.IEvent;

    static ArchitectureBureau Bureau => ArchitectureBureau.InstanceReadonly;

    /// <summary>The end of the current series of orders or, once that has passed, of the pause after it. Null before the first series.</summary>
    static Timestamp? NextChange => Bureau switch
    {
        { endTime.IsNull: true } => null,
        { IsCooldown: true } => Bureau.CooldownTime,
        _ => Bureau.endTime,
    };

    public override void WorldLoaded()
    {
        Own(ArchitectureBureau.Follow(TryStartTimer));
        // The player can get the bureau without building it, which starts no series.
        Own(PlayerCity.Follow(TryBegin));
        Own(() => _timer?.Stop());
    }

    void TryStartTimer() => Timer.SetTimeout(ref _timer, () => OnTimer().Forget(), NextChange);

    /// <summary>Starts the first series of orders if it is due. The others start when the timer ends.</summary>
    void TryBegin()
    {
        if (Bureau is { endTime.IsNull: true, NeedValidate: true })
            OnTimer().Forget();
    }

    /// <summary>Starts the next series of orders if it is due, otherwise the timer for the pause. Then the bureau's desk and its screen update.</summary>
    async Task OnTimer()
    {
        await Connection.WaitForPlayer();
        if (IsDestroyed || Profile.current == null)
            return;
        // Several calls may have waited until now. Only the first one sends a request, because that changes NeedValidate immediately.
        if (Bureau.NeedValidate)
            await new ArchitectureBureau.Update();
        else if (!Bureau.CooldownPassed)
            // The end of a series doesn't change the profile, so nothing else starts the timer for the pause.
            TryStartTimer();
        EventManager.Instance.Dispatch(new TimerComplete());
    }
}
