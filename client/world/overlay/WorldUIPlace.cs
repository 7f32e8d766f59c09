using Corvane.Gui.World;
using Corvane.Kit;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Keeps UI over a point of the world.</summary>
class WorldUIPlace : UIComponent, ILateUpdate
{
    /// <summary>The counters lie there. In units of the canvas, as the margin at the other edges.</summary>
    internal const float Top = 112;

    const float Margin = 16;

    /// <summary>Seconds in which it goes most of the way to where others leave it room.</summary>
    const float WayTime = .12f;

    /// <summary>Seconds in which it fades below a counter.</summary>
    const float FadeTime = .15f;

    readonly WorldUIHolder _owner;
    readonly float _height;
    readonly UIComponent? _inSight;
    readonly CanvasGroup _group = new();
    Vector2 _way, _wantedWay;
    bool _isWanted, _isBehindStory, _isBelowCounter;

    public WorldUIPlace(WorldUIHolder owner, float height, UIComponent content, UIComponent? inSight)
    {
        (_owner, _height, Content, _inSight) = (owner, height, content, inSight);
        With = [_group];
        Rect.Size = default;
        content.Rect.Anchor = Anchor.Center with { Pivot = content.Rect.Pivot };
        Object.AddChild(content);
    }

    public UIComponent Content { get; }

    /// <summary>At the edges of the window it doesn't leave with what it stands over.</summary>
    public bool StaysInSight => _inSight != null;

    /// <summary>The entity shows what stands over it.</summary>
    public bool IsWanted
    {
        get => _isWanted;
        set
        {
            _isWanted = value;
            UpdateActive();
        }
    }

    /// <summary>In the world.</summary>
    public Vector3 Point => _owner.Entity.Object.WorldPosition + _owner.CenterOffset + new Vector3(0, _height, 0);

    /// <summary>Of the point, above the ground.</summary>
    public float Height => _owner.CenterOffset.Y + _height;

    /// <summary>Something else needs the room for a while.</summary>
    protected virtual bool IsCovered => _isBehindStory;

    public void LateUpdate()
    {
        if (WorldController.Instance is not { } world)
            return;
        if (_owner.Entity.IsDestroyed || Content.IsDestroyed)
        {
            Object.Destroy();
            return;
        }
        if (Rect.Object.Parent!.Rect.FromScreen(world.WorldToScreenPos(Point), out var place))
            Rect.Position = place + Go();
        Object.Scale = new(world.CameraController.GetUIScale());
        if (_inSight.Alive() is { } part)
            Rect.Position += WayIntoSight(place, part.Rect.In(Object.Parent!.Rect), Object.Parent.Rect.Local);
    }

    /// <summary>Whatever waits here for as long as it takes, and so mustn't be hidden: its rectangle from the place, before the place is scaled. What moves it doesn't count.</summary>
    public RectF? FindSign()
    {
        if (!Content.Object.IsLive)
            return null;
        if (Content is Pin)
            return Content.Rect.Local;
        if (Content is not EntityTooltip { Shown: true, InfluenceOtherTips: false })
            return null;
        RectF? all = null;
        for (int i = 0; i < Content.Children.Count; i++)
            if (Content.Children[i] is { Active: true, HasRect: true, Rect: var part })
            {
                var area = RectF.FromCorners(part.Position + part.Local.Min, part.Position + part.Local.Max);
                all = all is { } known ? RectF.FromCorners(Vector2.Min(known.Min, area.Min), Vector2.Max(known.Max, area.Max)) : area;
            }
        return all;
    }

    /// <param name="way">From its place to where there is room.</param>
    /// <param name="isCovered">Even there it lies below a counter.</param>
    /// <param name="isNew">It doesn't glide there.</param>
    public void MakeWay(Vector2 way, bool isCovered, bool isNew)
    {
        _wantedWay = way;
        if (isNew)
            _way = way;
        if (isCovered == _isBelowCounter)
            return;
        _isBelowCounter = isCovered;
        _group.TakesPointers = !isCovered;
        _group.FadeTo(isCovered ? 0 : 1, isNew ? 0 : FadeTime).InRealTime();
    }

    protected override void OnCreate() => Own(EventManager.Instance.AddHandler<Scenario.Changed>(change =>
    {
        _isBehindStory = change.scenario.IsActive;
        UpdateActive();
    }));

    protected void UpdateActive() => Object.Active = _isWanted && !IsCovered;

    /// <summary>The way so far.</summary>
    Vector2 Go()
    {
        if (_way != _wantedWay)
            _way = Vector2.DistanceSquared(_way, _wantedWay) < .1f ? _wantedWay : Vector2.Lerp(_wantedWay, _way, MathF.Exp(-App.Clock.RealDelta / WayTime));
        return _way;
    }

    /// <summary>It goes no further than from the edge. So it leaves together with what it stands over.</summary>
    static Vector2 WayIntoSight(Vector2 place, RectF part, RectF canvas)
    {
        var outside = place - Vector2.Clamp(place, canvas.Min, canvas.Max);
        var (least, most) = (canvas.Min + new Vector2(Margin) - part.Min + outside, canvas.Max - new Vector2(Margin, Top) - part.Max + outside);
        return Vector2.Min(Vector2.Max(default, least), most);
    }
}
