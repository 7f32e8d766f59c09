using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Keeps UI above a point of the world.</summary>
/// <remarks>Signs, which stay there all the time, can overlap. <see cref="SignLayout"/> then moves them aside through their <see cref="Place"/>.</remarks>
class WorldUIAnchor : UIComponent, ILateUpdate
{
    /// <summary>The height of the counters at the top of the window, in UI units. UI that must stay in the window keeps this distance from its top.</summary>
    internal const float Top = 112;

    /// <summary>The distance that such UI keeps from the other edges of the window.</summary>
    const float Margin = 16;

    readonly WorldUIHolder _owner;
    readonly float _height;

    /// <summary>The part of the content that stays inside the window while the entity is at its edge. Null if the whole content may leave it.</summary>
    readonly UIComponent? _inSight;

    bool _isBehindStory;

    public WorldUIAnchor(WorldUIHolder owner, float height, UIComponent content, UIComponent? inSight)
    {
        _owner = owner;
        _height = height;
        _inSight = inSight;
        Content = content;
        With = [Place.Group];
        Rect.Size = default;
        content.Rect.Anchor = Anchor.Center with { Pivot = content.Rect.Pivot };
        Object.AddChild(content);
    }

    public UIComponent Content { get; }

    /// <summary>Whether a part of the UI stays inside the window when the entity is at the edge of the window.</summary>
    public bool StaysInSight => _inSight != null;

    /// <summary>Whether the entity wants to show its UI. It can still be hidden, for example during a scenario.</summary>
    public bool IsWanted
    {
        get;
        set
        {
            field = value;
            UpdateActive();
        }
    }

    /// <summary>How far a sign is moved aside. Other UI stays at its usual position.</summary>
    public SignPlace Place { get; } = new();

    /// <summary>The point above which the UI appears, in the world.</summary>
    public Vector3 Point => _owner.Entity.Object.WorldPosition + _owner.CenterOffset + new Vector3(0, _height, 0);

    /// <summary>The height of <see cref="Point"/> above the ground, in world units.</summary>
    public float Height => _owner.CenterOffset.Y + _height;

    /// <summary>Whether something hides the UI for a while: a scenario or, for tooltips, also a screen.</summary>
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
        var canvas = Object.Parent!.Rect;
        if (!canvas.FromScreen(world.WorldToScreenPos(Point), out var position))
            return;
        Rect.Position = position + Place.Glide();
        Object.Scale = new(world.CameraController.GetUIScale());
        if (_inSight.Alive() is { } part)
            Rect.Position += GetOffsetIntoWindow(position, part.Rect.In(canvas), canvas.Local);
    }

    /// <summary>Returns the rectangle of a permanent sign in this object's local coordinates. Null for other UI, for which signs don't make room.</summary>
    public RectF? GetSignArea()
    {
        if (!Content.Object.IsLive)
            return null;
        if (Content is Pin)
            return Content.Rect.Local;
        // Tooltips that influence others are only open until the player presses something else.
        if (Content is not EntityTooltip { Shown: true, InfluenceOtherTips: false })
            return null;
        RectF? all = null;
        for (int i = 0; i < Content.Children.Count; i++)
            if (Content.Children[i] is { Active: true, HasRect: true, Rect: var part })
            {
                var area = part.Local.Shift(part.Position);
                all = all?.Union(area) ?? area;
            }
        return all;
    }

    protected override void OnCreate()
    {
        _isBehindStory = Scenario.IsLetterboxActive;
        UpdateActive();
        Own(EventManager.Instance.AddHandler<Scenario.Changed>(change =>
        {
            _isBehindStory = change.scenario.IsActive;
            UpdateActive();
        }));
    }

    protected void UpdateActive() => Object.Active = IsWanted && !IsCovered;

    /// <summary>Returns the distance that brings a part of the UI back into the window. It is limited, so that the UI disappears with its entity.</summary>
    static Vector2 GetOffsetIntoWindow(Vector2 position, RectF part, RectF canvas)
    {
        // When the entity leaves the window, the part leaves it by the same distance.
        var outside = position - Vector2.Clamp(position, canvas.Min, canvas.Max);
        // The offsets at which the part touches the lower left and the upper right limit of the window.
        var least = canvas.Min + new Vector2(Margin) - part.Min + outside;
        var most = canvas.Max - new Vector2(Margin, Top) - part.Max + outside;
        return Vector2.Min(Vector2.Max(default, least), most);
    }
}
