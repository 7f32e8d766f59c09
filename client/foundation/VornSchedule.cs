namespace Corvane;

/// <summary>Moves the game's clock on, once a frame, and tells who waits for it.</summary>
public sealed class VornSchedule : Component, IUpdate
{
    static VornSchedule? s_instance;

    /// <summary>Keep it to unsubscribe: when the app ends, it is gone before others.</summary>
    public static VornSchedule Instance => s_instance.Alive() ?? (s_instance = App.Scenes.Persistent.Add(new VornSchedule()));

    /// <summary>The game time is another second.</summary>
    public event Action? TimestampChange;

    public void Update()
    {
        if (Profile.current is ClientProfile profile && profile.UpdateCurrentFrameTime())
            TimestampChange?.Invoke();
    }
}
