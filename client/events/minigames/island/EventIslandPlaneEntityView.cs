using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Events;

/// <summary>The island of the river race, with a lighthouse whose beam sweeps over the water.</summary>
public sealed class EventIslandPlaneEntityView : CitySlotEntityView, IUpdate
{
    public const string Island = "raceIsland";

    /// <summary>How long the lighthouse's beam takes for one turn, in seconds.</summary>
    const float TurnTime = 7;

    static readonly Vector3 Lamp = new(-.9f, 2.2f, .54f);
    static readonly Color Building = Color.Hex(0xFFE9A8), Projector = Color.Hex(0xFFF6D0);

    readonly SceneObject _lamp = LanternGlow.CreateSpot(1.43f, Building), _beam = new("Beam") { Position = Lamp };

    public EventIslandPlaneEntityView(SceneObject model) : base(model)
    {
        SceneObject ray = LanternGlow.CreateSpot(1.1f, Projector);
        (ray.Position, ray.Rotation, ray.Scale) = (new(0, 0, 2.8f), Rotation.FromDegrees(90, 0, 0), ray.Scale * new Vector3(1.2f, 5.6f, 1));
        _beam.AddChild(ray);
        _beam.Add(new RotateTransform { RotationSpeed = 360 / TurnTime, RotationAxis = RotateTransform.AxisOfRotation.Y });
        foreach (var light in (SceneObject[])[_lamp, _beam])
        {
            foreach (var renderer in light.AllBelow<Renderer>(inactive: true))
                renderer.IgnoresGroup = true;
            Object.AddChild(light);
        }
    }

    /// <summary>Updates the glow of the lighthouse's lamp. The glow is brightest when the beam points at the camera.</summary>
    public void Update()
    {
        if (Cameras.Instance?.TerrainCamera.Object is not { } eye)
            return;
        // Moves the lamp's glow towards the camera, so that the lighthouse doesn't cover a part of it. The glow's position on the screen stays the same.
        _lamp.WorldRotation = eye.WorldRotation;
        _lamp.WorldPosition = _beam.WorldPosition - eye.Forward * 3;
        float facing = MathF.Max(0, Vector3.Dot(_beam.Forward, -eye.Forward));
        _lamp.Get<SpriteRenderer>()!.Color = Building.Fade(.35f + .65f * facing * facing);
    }
}
