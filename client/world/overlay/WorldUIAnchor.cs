namespace Corvane.World;

/// <summary>Keeps UI above a point of the world, and hides it while something covers it.</summary>
/// <remarks>Signs, which stay there all the time, can overlap. <see cref="SignLayout"/> then moves them aside through their <see cref="Place"/>.</remarks>
abstract class WorldUIAnchor : UIComponent, ILateUpdate
{
    /// <summary>The height of the area at the window's top with the first row of counters, in UI units. UI that must stay in the window avoids it.</summary>
    internal const float Top = 112;

    /// <summary>The distance that such UI keeps from the other edges of the window.</summary>
    const float Margin = 16;

    readonly WorldUIHolder _owner;
    readonly float _height;

    /// <summary>The part of the content that stays inside the window while the entity is at its edge. Null if the whole content may leave it.</summary>
    readonly UIComponent? _inSight;

    protected WorldUIAnchor(WorldUIHolder owner, float height, UIComponent content, UIComponent? inSight)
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

    /// <summary>Whether the entity wants to show its UI. The UI is visible if this is true and <see cref="IsCovered"/> is false.</summary>
    public bool IsWanted
    {
        get;
        set
        {
            field = value;
            UpdateActive();
        }
    }

    /// <summary>Whether something hides the UI for a while, such as a scenario. Derived classes set this.</summary>
    protected bool IsCovered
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

    /// <summary>Returns the rectangle of a sign in this object's local coordinates. Null for UI for which signs don't make room.</summary>
    public abstract RectF? GetSignArea();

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

    void UpdateActive() => Object.Active = IsWanted && !IsCovered;

    /// <summary>Returns the shortest move that brings a part of the UI into the window, or 0 if the part is already there.</summary>
    /// <remarks>A part that begins 30 units left of the window moves 46 units to the right, since it keeps a margin of 16.</remarks>
    static Vector2 GetOffsetIntoWindow(Vector2 point, RectF part, RectF window)
    {
        // When the point has left the window, the part leaves it by the same distance. So the UI disappears with its entity.
        var outside = point - Vector2.Clamp(point, window.Min, window.Max);
        Vector2 lowerLeft = window.Min + new Vector2(Margin) + outside, upperRight = window.Max - new Vector2(Margin, Top) + outside;
        return Vector2.Min(Vector2.Max(default, lowerLeft - part.Min), upperRight - part.Max);
    }
}
