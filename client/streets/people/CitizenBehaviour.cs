namespace Corvane.Streets;

/// <summary>A person in the town or on an expedition, or the farm's dog. Other classes decide where they go.</summary>
public abstract class CitizenBehaviour : MovableEntityBehaviour
{
    /// <summary>Turns the person at once. The vertical part of the direction is ignored.</summary>
    public void SetLookDirection(Vector3 lookDirection) => Object.WorldRotation = Rotation.Look(lookDirection with { Y = 0 });

    /// <summary>Turns the person with a short animation. The vertical part of the direction is ignored.</summary>
    public Tween TurnTo(Vector3 lookDirection) => Object.TurnTo(Rotation.Look(lookDirection with { Y = 0 }), .25f);

    public void LookAtViewer() => SetLookDirection(-Cameras.Instance!.TerrainCamera.Object.Forward);

    protected override void OnCreate() => LookAtViewer();
}
