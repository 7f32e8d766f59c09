namespace Corvane.Games;

/// <summary>A cell that lies on its lane.</summary>
public class CellView : Component, IPoolableView
{
    public const float ColliderRadius = 60;

    /// <summary>So far it is seen beyond its place.</summary>
    public const float Reach = 130;

    /// <summary>Seconds in which a barrier goes when the race is continued.</summary>
    const float destroyAnimationDuration = .2f;

    static readonly Color Warning = Color.Hex(0xFF5A46);

    readonly RenderGroup _outline = new();
    readonly List<PlayingClip> _clips = [];
    Tween? _highlighter;

    protected CellView(RunnerCellConfig data)
    {
        Data = data;
        With = [_outline];
        AddModel(data.prefab.guid);
    }

    public RunnerCellConfig Data { get; }

    /// <summary>On the course.</summary>
    public Vector2 Place { get; private set; }

    /// <summary>It is no longer in the way.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>Somebody had a chance to explain it.</summary>
    public bool IsAnnounced { get; set; }

    /// <param name="data">Its record. The model must be loaded.</param>
    public static CellView Create(RunnerCellConfig data) =>
        data is GamePointsRunnerCellConfig ? new CoinCellView(data) : new CellView(data);

    public void Spawn(RaceCourse course, Vector2 place)
    {
        (Place, IsLeaving, IsAnnounced) = (place, false, false);
        Object.Position = course.At(place, RaceCourse.Air);
        Object.Scale = new(1);
        Object.Active = true;
    }

    public void Hide()
    {
        Highlight(false);
        Object.KillTweens();
        Object.Active = false;
    }

    /// <summary>Points count several times, or no longer.</summary>
    public virtual void SetGlow(bool enabled)
    {
    }

    /// <summary>Freezes it as it is.</summary>
    public void SetPaused(bool paused)
    {
        foreach (var clip in _clips)
            clip.Paused = paused;
    }

    /// <summary>Has a red line around it, which swells again and again.</summary>
    public void Highlight(bool enabled)
    {
        if (!enabled && _highlighter == null)
            return;
        _highlighter?.Kill();
        _highlighter = enabled ? this.Animate(2, 9, .5f, width => _outline.SetOutline(Warning, width), Ease.InOutSine).Repeat(backAndForth: true) : null;
        if (!enabled)
            _outline.SetOutline(Warning, 0);
    }

    /// <summary>Makes way.</summary>
    public async Task ObstacleDestroy()
    {
        IsLeaving = true;
        await Object.ScaleTo(0, destroyAnimationDuration, Ease.InBack).Ended;
    }

    protected SceneObject AddModel(string name)
    {
        var source = App.Assets.Get<Model>(name);
        var model = Object.AddChild(source.Build());
        model.Rotation = RaceCourse.Front;
        if (source.Clip("idle") is not { } clip)
            return model;
        var playing = model.Add(new ClipPlayer()).Add(clip);
        // Else all gulls would beat their wings as one.
        playing.Time = clip.Seconds * Random.Shared.NextSingle();
        _clips.Add(playing);
        return model;
    }
}

/// <summary>A flag. It is golden while it counts several times.</summary>
public sealed class CoinCellView : CellView
{
    readonly SceneObject _icon, _iconMultiply;

    public CoinCellView(RunnerCellConfig data) : base(data)
    {
        _icon = Object.Children[0];
        _iconMultiply = AddModel(GetGolden(data));
    }

    /// <summary>Its model while it counts several times.</summary>
    public static string GetGolden(RunnerCellConfig data) => data.prefab.guid + "Double";

    public override void SetGlow(bool enabled) => (_icon.Active, _iconMultiply.Active) = (!enabled, enabled);
}
