using Corvane.Network;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>Starts the bureau's series of orders when they are due. Its other part opens the bureau's chests.</summary>
/// <remarks>A series ends at a fixed time. After a pause, the profile's NeedValidate is true: the next series is due, and a request starts it.</remarks>
public sealed partial class GameSceneBureau : WorldComponent<GameSceneBureau>
{
    Timer? _timer;

    /// <summary>The event that is dispatched when a series of orders, or the pause after it, has ended, and when the first series has started.</summary>
    public readonly record struct TimerComplete : EventManager.IEvent;

    public override void WorldLoaded()
    {
        base.WorldLoaded();
        Own(ArchitectureBureau.Follow(TryStartTimer));
        Own(PlayerCity.Follow(TryBegin));
        Own(() => _timer?.Stop());
    }

    /// <summary>Waits for the end of the current series of orders, or of the pause after it.</summary>
    void TryStartTimer()
    {
        _timer?.Stop();
        var bureau = ArchitectureBureau.InstanceReadonly;
        if (!bureau.endTime.IsNull)
            _timer = Timer.SetTimeout(() => OnTimer().Forget(), bureau.IsCooldown ? bureau.CooldownTime : bureau.endTime);
    }

    /// <summary>Starts the first series of orders if the player has the bureau, but its construction didn't start one.</summary>
    void TryBegin()
    {
        if (ArchitectureBureau.InstanceReadonly is { endTime.IsNull: true, NeedValidate: true })
            OnTimer().Forget();
    }

    async Task OnTimer()
    {
        await Connection.WaitForPlayer();
        if (IsDestroyed || Profile.current == null)
            return;
        var bureau = ArchitectureBureau.InstanceReadonly;
        if (bureau.NeedValidate)
            await new ArchitectureBureau.Update();
        else if (!bureau.CooldownPassed)
            // The series has ended, which doesn't change the profile. So the timer for the pause must be started here.
            TryStartTimer();
        // The open screen then shows the new orders, or the pause.
        EventManager.Instance.Dispatch(new TimerComplete());
    }
}
