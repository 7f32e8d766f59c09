namespace Corvane.Games;

/// <summary>The view of a cell on a lane: an obstacle, a booster or another object that the plane can touch. Flags are <see cref="CoinCellView"/>s.</summary>
public class CellView : Component, IPoolableView
{
    /// <summary>How close to its position a cell touches the plane, in UI units. The plane's own radius is added.</summary>
    public const float ColliderRadius = 60;

    /// <summary>How far the model extends beyond the cell's position, in UI units.</summary>
    public const float Reach = 130;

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

    /// <summary>Creates the view for a kind of cell, whose model must be loaded.</summary>
    public static CellView Create(RunnerCellConfig data) => data is GamePointsRunnerCellConfig ? new CoinCellView(data) : new CellView(data);

    /// <summary>Shows the view as a new cell. Views are used again after <see cref="Hide"/>.</summary>
    /// <param name="isGolden">Whether flags are golden at the moment.</param>
    public void Spawn(RaceCourse course, Vector2 position, bool isGolden)
    {
        CoursePosition = position;
        IsLeaving = false;
        IsAnnounced = false;
        SetGlow(isGolden);
        Object.Position = course.At(position, RaceCourse.FlightHeight);
        Object.Scale = new(1);
        Object.Active = true;
    }

    public void Hide()
    {
        Highlight(false);
        Object.KillTweens();
        Object.Active = false;
    }

    /// <summary>Makes a flag golden, or not. Other cells never change their colour.</summary>
    public virtual void SetGlow(bool enabled) { }

    /// <summary>Stops or continues the movement of the model, such as a gull's wings.</summary>
    public void SetPaused(bool paused)
    {
        foreach (var clip in _clips)
            clip.Paused = paused;
    }

    /// <summary>Shows or hides a pulsating red outline.</summary>
    public void Highlight(bool enabled)
    {
        _highlighter?.Kill();
        SetOutline(0);
        if (enabled)
            _highlighter = this.Animate(2, 9, .5f, SetOutline, Ease.InOutSine).Repeat(backAndForth: true);
    }

    /// <summary>Makes the cell disappear. Its lane returns it to the pool later, when the plane has passed it.</summary>
    public Task ObstacleDestroy()
    {
        const float destroyAnimationDuration = .2f;
        IsLeaving = true;
        return Object.ScaleTo(0, destroyAnimationDuration, Ease.InBack).Ended;
    }

    protected SceneObject AddModel(string name)
    {
        var source = App.Assets.Get<Model>(name);
        var model = Object.AddChild(source.Build());
        model.Rotation = RaceCourse.Front;
        // Starts at a random time, so that the gulls don't all flap their wings in step.
        if (source.Clip("idle") is { } clip)
            _clips.Add(model.Add(new ClipPlayer()).Add(clip, time: clip.Seconds * Random.Shared.NextSingle()));
        return model;
    }

    void SetOutline(float width) => _outline.SetOutline(Color.Hex(0xFF5A46), width);
}
