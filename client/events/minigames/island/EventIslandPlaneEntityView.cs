using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The island of the river race, with a lighthouse whose beam sweeps over the water.</summary>
public sealed class EventIslandPlaneEntityView : CitySlotEntityView, IUpdate
{
    /// <summary>The name of the island's model.</summary>
    public const string Island = "raceIsland";

    /// <summary>How long the beam takes for one turn, in seconds.</summary>
    const float TurnTime = 7;

    static readonly Color LampColor = Color.Hex(0xFFE9A8), BeamColor = Color.Hex(0xFFF6D0);

    /// <summary>The lamp's glow, and its beam, which begins at the position of the lamp in the model.</summary>
    readonly SpriteRenderer _glow = LanternGlow.CreateSpot(1.43f, LampColor);
    readonly SceneObject _beam = new("Beam") { Position = new(-.9f, 2.2f, .54f) };

    public EventIslandPlaneEntityView(SceneObject model) : base(model)
    {
        // The beam is a round spot of light that lies flat in the air and is stretched away from the lamp.
        var ray = LanternGlow.CreateSpot(1.1f, BeamColor);
        ray.Object.Scale *= new Vector3(1.2f, 5.6f, 1);
        ray.Object.Rotation = Rotation.FromDegrees(90, 0, 0);
        ray.Object.Position = new(0, 0, 2.8f);
        _beam.AddChild(ray);
        _beam.Add(new RotateTransform { RotationSpeed = 360 / TurnTime, RotationAxis = RotateTransform.AxisOfRotation.Y });
        // The island's colours and outline don't apply to light.
        _glow.IgnoresGroup = ray.IgnoresGroup = true;
        Object.AddChild(_glow);
        Object.AddChild(_beam);
    }

    /// <summary>Turns the lamp's glow towards the camera. It is brightest when the beam points there, too.</summary>
    public void Update()
    {
        if (Cameras.Instance?.TerrainCamera.Object is not { } camera)
            return;
        // Moves the glow towards the camera, because the lighthouse would cover a part of it. On the screen, the glow stays where it is.
        _glow.Object.WorldPosition = _beam.WorldPosition - camera.Forward * 3;
        _glow.Object.WorldRotation = camera.WorldRotation;
        float facing = MathF.Max(0, Vector3.Dot(_beam.Forward, -camera.Forward));
        _glow.Color = LampColor.Fade(.35f + .65f * facing * facing);
    }
}
