namespace Corvane.Games;

/// <summary>A cell on a lane, such as a flag or an obstacle.</summary>
public class CellView : Component, IPoolableView
{
    /// <summary>How close to its position a cell touches the plane, in UI units. The plane's own radius is added.</summary>
    public const float ColliderRadius = 60;

    /// <summary>How far the model extends beyond the cell's position, in UI units.</summary>
    public const float Reach = 130;

    /// <summary>How long a cell takes to disappear, in seconds.</summary>
    const float destroyAnimationDuration = .2f;

    static readonly Color Warning = Color.Hex(0xFF5A46);

    readonly RenderGroup _outline = new();
    readonly List<PlayingClip> _clips = [];
    Tween? _highlighter;

    protected CellView(RunnerCellConfig data)
    {
        Data = data;
        With = [_outline];
        UsualModel = AddModel(data.prefab.guid);
    }

    public RunnerCellConfig Data { get; }

    public Vector2 CoursePosition { get; private set; }

    protected SceneObject UsualModel { get; }

    /// <summary>Whether the cell is disappearing. The plane can't hit it any more.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>Whether <see cref="AirPlaneMiniGame.CellNear"/> was already called for this cell.</summary>
    public bool IsAnnounced { get; set; }

    /// <summary>Creates the view of a cell. Flags have a class of their own, because they can turn golden.</summary>
    /// <param name="data">The flag, obstacle or booster to create. Its model must be loaded.</param>
    public static CellView Create(RunnerCellConfig data) =>
        data is GamePointsRunnerCellConfig ? new CoinCellView(data) : new CellView(data);

    public void Spawn(RaceCourse course, Vector2 position)
    {
        CoursePosition = position;
        IsLeaving = false;
        IsAnnounced = false;
        Object.Position = course.At(position, RaceCourse.FlightHeight);
        Object.Scale = new(1);
        Object.Active = true;
    }

    /// <summary>Hides the cell without its outline, so that it can be used again. Called when it returns to its pool.</summary>
    public void Hide()
    {
        Highlight(false);
        Object.KillTweens();
        Object.Active = false;
    }

    /// <summary>Makes a flag golden, or not. Other cells never change their colour.</summary>
    public virtual void SetGlow(bool enabled) { }

    public void SetPaused(bool paused)
    {
        foreach (var clip in _clips)
            clip.Paused = paused;
    }

    /// <summary>Shows or hides a pulsating red outline.</summary>
    public void Highlight(bool enabled)
    {
        if (!enabled && _highlighter == null)
            return;
        _highlighter?.Kill();
        _highlighter = enabled ? this.Animate(2, 9, .5f, width => _outline.SetOutline(Warning, width), Ease.InOutSine).Repeat(backAndForth: true) : null;
        if (!enabled)
            _outline.SetOutline(Warning, 0);
    }

    /// <summary>Makes the cell disappear. Its lane returns it to the pool later, when the plane has passed it.</summary>
    public Task ObstacleDestroy()
    {
        IsLeaving = true;
        return Object.ScaleTo(0, destroyAnimationDuration, Ease.InBack).Ended;
    }

    protected SceneObject AddModel(string name)
    {
        var source = App.Assets.Get<Model>(name);
        var model = Object.AddChild(source.Build());
        model.Rotation = RaceCourse.Front;
        if (source.Clip("idle") is not { } clip)
            return model;
        var playing = model.Add(new ClipPlayer()).Add(clip);
        // Starts at a random time, so that the gulls don't all flap their wings in step.
        playing.Time = clip.Seconds * Random.Shared.NextSingle();
        _clips.Add(playing);
        return model;
    }
}

/// <summary>A flag that the plane can collect. It is golden while a booster multiplies its points.</summary>
public sealed class CoinCellView : CellView
{
    readonly SceneObject _goldenFlag;

    public CoinCellView(RunnerCellConfig data) : base(data) => _goldenFlag = AddModel(GetGolden(data));

    /// <summary>Returns the name of a flag's golden model, which is shown while a booster multiplies points.</summary>
    public static string GetGolden(RunnerCellConfig data) => data.prefab.guid + "Double";

    public override void SetGlow(bool enabled)
    {
        UsualModel.Active = !enabled;
        _goldenFlag.Active = enabled;
    }
}
