namespace Corvane.Games;

/// <summary>The plane of a race. The race moves it, except after a crash and at the finish: then it moves by itself.</summary>
public sealed class PlaneView : Component
{
    /// <summary>The names of the plane's model and of its animations.</summary>
    public const string Model = "racePlane", Flight = "Flight", Fall = "Fall", Loop = "Dead_loop", Landing = "Landing";

    /// <summary>How close to its position the plane touches a cell, in UI units. The cell's own radius is added.</summary>
    public const float ColliderRadius = 60;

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
        _player.Add(GetClip(Flight));
        _boosterFlag = _model.GetBelow<ModelParts>(inactive: true)!.Find("boosterFlag")!;
        Children = _shade == null ? [_model] : [_model, _shade];
        Trail = new(course);
    }

    /// <summary>The flags behind the plane. The race adds them to the scene itself, not to the plane, because they follow with a delay.</summary>
    public TrailView Trail { get; }

    public Vector2 CoursePosition { get; private set; }

    /// <summary>Whether the plane shows the extra flag that stands for multiplied points.</summary>
    public bool BoosterFlagEnabled { set => _boosterFlag.Active = value; }

    /// <summary>Places the plane on the course before the race, with the trail directly behind it.</summary>
    /// <param name="hasExtras">Whether the plane has everything that it can collect: a full trail and the flag of a booster. Races begin without them.</param>
    public void Place(Vector2 position, bool hasExtras)
    {
        BoosterFlagEnabled = hasExtras;
        SetPose(position, 0);
        Trail.Place(position, hasExtras);
    }

    /// <summary>Moves the plane during the race, and tilts it while it changes lanes.</summary>
    /// <param name="seconds">The time since the last call. 0 if the game's clock has stopped.</param>
    public void MoveTo(Vector2 position, float seconds)
    {
        // The largest angle in radians, the climb in UI units per second that causes it, and how quickly the plane adapts its angle.
        const float mostLean = .34f, steepClimb = 1400, leanRate = 9;
        float climb = seconds > 0 ? (position.Y - CoursePosition.Y) / seconds : 0;
        float lean = mostLean * Math.Clamp(climb / steepClimb, -1, 1);
        SetPose(position, float.Lerp(_lean, lean, MathF.Min(1, seconds * leanRate)));
        Trail.Follow(position, seconds);
    }

    /// <summary>Throws the plane back and down, because it has hit an obstacle.</summary>
    public void Crash()
    {
        const float seconds = .9f, noseDown = -.36f;
        var recoil = new Vector2(-70, -40);
        var (start, startLean) = (CoursePosition, _lean);
        _model.Shake(new(.14f), seconds);
        this.Animate(0, 1, seconds, progress =>
        {
            SetPose(start + recoil * progress, float.Lerp(startLean, noseDown, progress));
            Trail.Follow(CoursePosition, App.Clock.Delta);
        }, Ease.OutCubic);
    }

    /// <summary>Lands the plane on the river after the race, facing the viewer. It comes closer, so it becomes 1.5 times as large.</summary>
    public async Task Land(Vector2 to)
    {
        var start = CoursePosition;
        Trail.Object.Active = false;
        this.Animate(0, 1, GetClip(Landing).Seconds, progress =>
        {
            Object.Scale = new(float.Lerp(1, 1.5f, progress));
            SetPose(Vector2.Lerp(start, to, progress), _lean);
        }, Ease.InOutSine);
        await PlayAnimation(Landing);
    }

    /// <summary>Plays an animation once. The plane then stays in the last pose.</summary>
    public async Task PlayAnimation(string name)
    {
        _player.Clear();
        var clip = GetClip(name);
        _player.Add(clip, loops: false);
        await clip.Seconds;
    }

    public void SetPaused(bool paused) => _player.SetPaused(paused);

    static Clip GetClip(string name) => App.Assets.Get<Model>(Model).Clip(name)!;

    /// <param name="lean">The angle of the plane in radians. Positive angles raise its nose.</param>
    void SetPose(Vector2 position, float lean)
    {
        CoursePosition = position;
        _lean = lean;
        Object.Position = _course.At(position, RaceCourse.FlightHeight);
        // The shadow lies a little above the water, so that the water doesn't hide it.
        _shade?.Object.Position = new(0, (.04f - RaceCourse.FlightHeight) / Object.Scale.Y, 0);
        // The plane tilts around the camera's viewing direction.
        _model.Rotation = Quaternion.CreateFromAxisAngle(_course.Forward, lean) * RaceCourse.Front;
    }
}
