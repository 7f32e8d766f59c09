namespace Corvane.Games;

/// <summary>The plane of a race, with the trail of flags behind it.</summary>
public sealed class PlaneView : Component
{
    public const string Model = "racePlane";

    /// <summary>How close to its position the plane touches a cell, in UI units. The cell's own radius is added.</summary>
    public const float ColliderRadius = 60;

    /// <summary>The speed at which the plane tilts completely while it changes lanes, in UI units per second.</summary>
    const float SteepClimb = 1400;

    /// <summary>How far the plane tilts when it changes lanes, in radians, and the rate at which it reaches that angle, per second.</summary>
    const float Lean = .34f, LeanRate = 9;

    /// <summary>How long a crash throws the plane back, in seconds, and how far its nose drops, in radians.</summary>
    const float ThrowTime = .9f, Drop = .36f;

    /// <summary>How far a crash throws the plane back and down, in UI units.</summary>
    static readonly Vector2 Thrown = new(-70, -40);

    /// <summary>The scale of the plane after landing, when it is closer to the viewer.</summary>
    const float LandedSize = 1.5f;

    readonly RaceCourse _course;
    readonly ClipPlayer _player;
    readonly SceneObject _model, _boosterFlag;

    /// <summary>A simple shadow on the river. Null if the graphics quality includes real shadows.</summary>
    readonly ContactShadow? _shade = Quality.IsShadow ? null : new() { Size = new(2.2f, 1.1f), Object = { Rotation = RaceCourse.Front } };
    float _lean;

    /// <param name="course">The course over which the plane flies. The plane's model must be loaded.</param>
    public PlaneView(RaceCourse course)
    {
        _course = course;
        _model = App.Assets.Get<Model>(Model).Build();
        _player = _model.Add(new ClipPlayer());
        _player.Add(Clip("Flight"));
        _boosterFlag = _model.GetBelow<ModelParts>(inactive: true)!.Find("boosterFlag")!;
        BoosterFlagEnabled = false;
        Children = _shade == null ? [_model] : [_model, _shade];
        Trail = new(course);
        _model.Rotation = RaceCourse.Front;
    }

    /// <summary>The flags behind the plane. The race adds them to the scene itself, not to the plane, because they follow with a delay.</summary>
    public TrailView Trail { get; }

    public Vector2 CoursePosition { get; private set; }

    /// <summary>Whether the plane shows the extra flag that stands for multiplied points.</summary>
    public bool BoosterFlagEnabled { set => _boosterFlag.Active = value; }

    /// <summary>Moves the plane, and tilts it while it changes lanes. Mustn't be called during <see cref="Crash"/> and <see cref="Land"/>.</summary>
    /// <param name="seconds">The time since the last call. 0 places the trail directly behind the plane.</param>
    public void MoveTo(Vector2 position, float seconds)
    {
        float climb = seconds > 0 ? Math.Clamp((position.Y - CoursePosition.Y) / seconds / SteepClimb, -1, 1) : 0;
        Put(position, float.Lerp(_lean, climb * Lean, MathF.Min(1, seconds * LeanRate)), seconds);
    }

    /// <summary>Throws the plane back, because it has hit an obstacle.</summary>
    public void Crash()
    {
        var (position, lean) = (CoursePosition, _lean);
        _model.Shake(new(.14f), ThrowTime);
        this.Animate(0, 1, ThrowTime, progress => Put(position + Thrown * progress, float.Lerp(lean, -Drop, progress), App.Clock.Delta), Ease.OutCubic);
    }

    /// <summary>Lands the plane on the river, facing the viewer.</summary>
    public async Task Land(Vector2 to)
    {
        var position = CoursePosition;
        Trail.Object.Active = false;
        this.Animate(0, 1, Clip("Landing").Seconds, progress =>
        {
            Object.Scale = new(float.Lerp(1, LandedSize, progress));
            Put(Vector2.Lerp(position, to, progress), _lean, 0);
        }, Ease.InOutSine);
        await PlayAnimation("Landing");
    }

    void Put(Vector2 position, float lean, float seconds)
    {
        CoursePosition = position;
        _lean = lean;
        Object.Position = _course.At(position, RaceCourse.FlightHeight);
        // The shadow lies a little above the water, so that the water doesn't hide it.
        _shade?.Object.Position = new(0, (.04f - RaceCourse.FlightHeight) / Object.Scale.Y, 0);
        // The plane tilts around the camera's viewing direction.
        _model.Rotation = Quaternion.CreateFromAxisAngle(_course.Forward, _lean) * RaceCourse.Front;
        Trail.Follow(position, seconds);
    }

    public void SetPaused(bool paused)
    {
        foreach (var clip in _player.Playing)
            clip.Paused = paused;
    }

    /// <summary>Plays an animation once. The plane then stays in the last pose.</summary>
    public async Task PlayAnimation(string name)
    {
        SetPaused(false);
        _player.Clear();
        var clip = Clip(name);
        _player.Add(clip, loops: false);
        await clip.Seconds;
    }

    static Clip Clip(string name) => App.Assets.Get<Model>(Model).Clip(name)!;
}
