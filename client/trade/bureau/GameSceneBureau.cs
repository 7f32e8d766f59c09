using Corvane.Network;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Starts the bureau's series of orders when they are due. Its other part opens the bureau's chests.</summary>
/// <remarks>The first series is due when the player gets the bureau, and each further one after a pause. NeedValidate tells whether one is due.</remarks>
public sealed partial class GameSceneBureau : WorldComponent<GameSceneBureau>
{
    /// <summary>Ends together with the current series of orders, or with the pause after it.</summary>
    Timer? _timer;

    /// <summary>The event that is dispatched when a series of orders, or the pause after it, has ended, and when the first series has started.</summary>
    public readonly record struct TimerComplete : EventManager.IEvent;

    static ArchitectureBureau Bureau => ArchitectureBureau.InstanceReadonly;

    public override void WorldLoaded()
    {
        Own(ArchitectureBureau.Follow(TryStartTimer));
        // The player can get the bureau without building it, which starts no series.
        Own(PlayerCity.Follow(TryBegin));
        Own(() => _timer?.Stop());
    }

    /// <summary>Restarts the timer for the current series of orders, or for the pause after it.</summary>
    void TryStartTimer()
    {
        _timer?.Stop();
        if (!Bureau.endTime.IsNull)
            _timer = Timer.SetTimeout(() => OnTimer().Forget(), Bureau.IsCooldown ? Bureau.CooldownTime : Bureau.endTime);
    }

    /// <summary>Starts the first series of orders if it is due.</summary>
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
