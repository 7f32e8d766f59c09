namespace Corvane.Gui;

/// <summary>Shows other objects some frames after its own object. Useful if they need a finished layout or would make the first frame slow.</summary>
public sealed class NextFrameActivator : UIComponent, IUpdate
{
    int _frame;

    public int skipFrames { get; init; } = 1;

    public required SceneObject[] activations { get; init; }

    public void Update()
    {
        _frame++;
        if (_frame == skipFrames)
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
