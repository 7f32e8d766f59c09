namespace Corvane.Shell;

/// <summary>Notices that the player has gone, or only watches.</summary>
public sealed class IdleController : SingletonBehaviour<IdleController>, IUpdate
{
    Duration idleTime;
    Timestamp lastActivityTime;

    /// <summary>The player has touched nothing for a while. That they came back isn't told.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    /// <summary>Until the next press.</summary>
    public bool IsIdle { get; private set; }

    /// <summary>Since the last press.</summary>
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
