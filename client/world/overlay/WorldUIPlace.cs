using Corvane.Story;

namespace Corvane.World;

/// <summary>Keeps UI over a point of the world.</summary>
class WorldUIPlace : UIComponent, ILateUpdate
{
    /// <summary>The counters lie there. In units of the canvas, as the margin at the other edges.</summary>
    const float Top = 112, Margin = 16;

    readonly WorldUIHolder _owner;
    readonly float _height;
    readonly UIComponent? _inSight;
    bool _isWanted, _isBehindStory;

    public WorldUIPlace(WorldUIHolder owner, float height, UIComponent content, UIComponent? inSight)
    {
        (_owner, _height, Content, _inSight) = (owner, height, content, inSight);
        Rect.Size = default;
        content.Rect.Anchor = Anchor.Center with { Pivot = content.Rect.Pivot };
        Object.AddChild(content);
    }

    public UIComponent Content { get; }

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
        var point = world.WorldToScreenPos(_owner.Entity.Object.WorldPosition + _owner.CenterOffset + new Vector3(0, _height, 0));
        if (Rect.Object.Parent!.Rect.FromScreen(point, out var place))
            Rect.Position = place;
        Object.Scale = new(world.CameraController.GetUIScale());
        if (_inSight.Alive() is { } part)
            Rect.Position += WayIntoSight(place, part.Rect.In(Object.Parent!.Rect), Object.Parent.Rect.Local);
    }

    protected override void OnCreate() => Own(EventManager.Instance.AddHandler<Scenario.Changed>(change =>
    {
        _isBehindStory = change.scenario.IsActive;
        UpdateActive();
    }));

    protected void UpdateActive() => Object.Active = _isWanted && !IsCovered;

    /// <summary>It goes no further than from the edge. So it leaves together with what it stands over.</summary>
    static Vector2 WayIntoSight(Vector2 place, RectF part, RectF canvas)
    {
        var outside = place - Vector2.Clamp(place, canvas.Min, canvas.Max);
        var (least, most) = (canvas.Min + new Vector2(Margin) - part.Min + outside, canvas.Max - new Vector2(Margin, Top) - part.Max + outside);
        return Vector2.Min(Vector2.Max(default, least), most);
    }
}
