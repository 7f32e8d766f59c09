namespace Corvane.Streets;

/// <summary>A person. Where they go, others decide.</summary>
public abstract class CitizenBehaviour : MovableEntityBehaviour
{
    /// <summary>Along the ground.</summary>
    public void SetLookDirection(Vector3 lookDirection) => Object.WorldRotation = Rotation.Look(lookDirection with { Y = 0 });

    /// <summary>Takes a moment for it, as people do.</summary>
    public Tween TurnTo(Vector3 lookDirection) => Object.TurnTo(Rotation.Look(lookDirection with { Y = 0 }), .25f);

    public void LookAtViewer() => SetLookDirection(-Cameras.Instance!.TerrainCamera.Object.Forward);

    protected override void OnCreate()
    {
        base.OnCreate();
        LookAtViewer();
    }
}
