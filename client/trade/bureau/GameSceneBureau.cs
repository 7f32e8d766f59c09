using Corvane.Network;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Starts the bureau's series of orders when they are due. Its other part opens the bureau's chests.</summary>
/// <remarks>
/// A series runs until the profile's endTime, which is null before the first one, and the pause after it until CooldownTime. When NeedValidate is
/// true, the next series is due, and a request starts it.
/// </remarks>
public sealed partial class GameSceneBureau : WorldComponent<GameSceneBureau>
{
    Timer? _timer;

    /// <summary>The event that is dispatched when a series of orders, or the pause after it, has ended, and when the first series has started.</summary>
    public readonly record struct TimerComplete : EventManager.IEvent;

    public override void WorldLoaded()
    {
        Own(ArchitectureBureau.Follow(TryStartTimer));
        // The player can get the bureau without building it, which starts no series.
        Own(PlayerCity.Follow(TryStartTimer));
        Own(() => _timer?.Stop());
    }

    /// <summary>Waits for the end of the current series of orders, or of the pause after it. If there was no series yet, starts the first one.</summary>
    void TryStartTimer()
    {
        _timer?.Stop();
        var bureau = ArchitectureBureau.InstanceReadonly;
        if (!bureau.endTime.IsNull)
            _timer = Timer.SetTimeout(() => OnTimer().Forget(), bureau.IsCooldown ? bureau.CooldownTime : bureau.endTime);
        else if (bureau.NeedValidate)
            OnTimer().Forget();
    }

    /// <summary>Requests the next series of orders if it is due. Otherwise, a series has just ended, and the timer for the pause starts.</summary>
    async Task OnTimer()
    {
        await Connection.WaitForPlayer();
        if (IsDestroyed || Profile.current == null)
            return;
        var bureau = ArchitectureBureau.InstanceReadonly;
        // Several calls may have waited until now. Only the first one sends a request, because that changes NeedValidate immediately.
        if (bureau.NeedValidate)
            await new ArchitectureBureau.Update();
        else if (!bureau.CooldownPassed)
            // The end of a series doesn't change the profile, so nothing else starts this timer.
            TryStartTimer();
        // The open screen then shows the new orders, or the pause.
        EventManager.Instance.Dispatch(new TimerComplete());
    }
}
