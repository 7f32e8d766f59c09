namespace Corvane.Shell;

/// <summary>Detects when the player hasn't clicked anything for a while.</summary>
public sealed class IdleController : SingletonBehaviour<IdleController>, IUpdate
{
    /// <summary>The time without a click after which the player counts as idle.</summary>
    Duration idleTime;

    Timestamp lastActivityTime;

    /// <summary>The event that is dispatched when the player becomes idle. There is no event for the player's return.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    public bool IsIdle { get; private set; }

    /// <summary>The time since the last click. Only valid when the game has loaded.</summary>
    public Duration IdleTime => lastActivityTime.TimePassed;

    public void Update()
    {
        if (App.Input.Pressed(MouseButton.Left) || App.Input.Touches is not [])
            MarkActivity();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Own(EventManager.Instance.AddHandler<Initialization.Complete>(OnComplete));
    }

    void OnComplete(Initialization.Complete data)
    {
        idleTime = GlobalConfigs.Instance.GameIdleTime;
        MarkActivity();
        Own(VornSchedule.EachSecond(CheckIdle));
    }

    void MarkActivity()
    {
        lastActivityTime = Timestamp.Now;
        IsIdle = false;
    }

    void CheckIdle()
    {
        if (IsIdle || IdleTime < idleTime)
            return;
        IsIdle = true;
        EventManager.Instance.Dispatch(new Changed());
    }
}
