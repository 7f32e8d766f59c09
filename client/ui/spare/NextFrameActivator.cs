namespace Corvane.Gui;

/// <summary>Shows things a little after itself: for what needs the finished layout of the rest, or would make the first frame long.</summary>
public sealed class NextFrameActivator : UIComponent, IUpdate
{
    int _frame;

    /// <summary>The frame after its own in which they come.</summary>
    public int skipFrames { get; init; } = 1;

    public required SceneObject[] activations { get; init; }

    public void Update()
    {
        if (++_frame == skipFrames)
            SetActive(true);
    }

    protected override void OnEnable() => _frame = 0;

    protected override void OnDisable() => SetActive(false);

    void SetActive(bool active)
    {
        foreach (var thing in activations)
            thing.Active = active;
    }
}
