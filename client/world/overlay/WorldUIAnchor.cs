using Corvane.Gui.World;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Keeps UI above a point of the world.</summary>
/// <remarks>Signs, which stay there all the time, can overlap. <see cref="SignLayout"/> tells them how far to move aside, and hides some of them.</remarks>
class WorldUIAnchor : UIComponent, ILateUpdate
{
    /// <summary>The height of the counters at the top of the window, in UI units. UI that must stay in the window keeps this distance from its top.</summary>
    internal const float Top = 112;

    const float Margin = 16;

    /// <summary>The time in which a sign glides most of the way to a new position, in seconds.</summary>
    const float GlideTime = .12f;

    /// <summary>The time in which a sign fades out if there is no space for it, in seconds.</summary>
    const float FadeTime = .15f;

    readonly WorldUIHolder _owner;
    readonly float _height;

    /// <summary>The part of the content that stays inside the window while the entity is at its edge. Null if the whole content may leave it.</summary>
    readonly UIComponent? _inSight;

    readonly CanvasGroup _group = new();

    /// <summary>The distance of a sign from its usual position, now and when it has stopped gliding.</summary>
    Vector2 _offset, _wantedOffset;

    bool _isWanted, _isBehindStory, _hasNoSpace;

    public WorldUIAnchor(WorldUIHolder owner, float height, UIComponent content, UIComponent? inSight)
    {
        _owner = owner;
        _height = height;
        _inSight = inSight;
        Content = content;
        With = [_group];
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
        get => _isWanted;
        set
        {
            _isWanted = value;
            UpdateActive();
        }
    }

    /// <summary>Whether <see cref="SignLayout"/> has positioned the sign since it appeared.</summary>
    public bool IsPlaced { get; set; }

    /// <summary>The point above which the UI appears, in the world.</summary>
    public Vector3 Point => _owner.Entity.Object.WorldPosition + _owner.CenterOffset + new Vector3(0, _height, 0);

    /// <summary>The height of <see cref="Point"/> above the ground, in world units.</summary>
    public float Height => _owner.CenterOffset.Y + _height;

    /// <summary>Whether the UI is hidden for a while, for example during a scenario.</summary>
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
        if (Rect.Object.Parent!.Rect.FromScreen(world.WorldToScreenPos(Point), out var position))
            Rect.Position = position + UpdateOffset();
        Object.Scale = new(world.CameraController.GetUIScale());
        if (_inSight.Alive() is { } part)
            Rect.Position += GetOffsetIntoWindow(position, part.Rect.In(Object.Parent!.Rect), Object.Parent.Rect.Local);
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
                var area = RectF.FromCorners(part.Position + part.Local.Min, part.Position + part.Local.Max);
                all = all is { } known ? RectF.FromCorners(Vector2.Min(known.Min, area.Min), Vector2.Max(known.Max, area.Max)) : area;
            }
        return all;
    }

    /// <summary>Moves the sign to a position with enough space.</summary>
    /// <param name="offset">The distance from the usual position to the new one.</param>
    /// <param name="hasNoSpace">Whether there is no space for the sign, so that it must fade out.</param>
    /// <param name="isNew">Whether the sign has just appeared. It moves immediately then, instead of gliding.</param>
    public void SetOffset(Vector2 offset, bool hasNoSpace, bool isNew)
    {
        _wantedOffset = offset;
        if (isNew)
            _offset = offset;
        if (hasNoSpace == _hasNoSpace)
            return;
        _hasNoSpace = hasNoSpace;
        _group.TakesPointers = !hasNoSpace;
        _group.FadeTo(hasNoSpace ? 0 : 1, isNew ? 0 : FadeTime).InRealTime();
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

    protected void UpdateActive() => Object.Active = _isWanted && !IsCovered;

    /// <summary>Moves the UI a little closer to the offset requested by <see cref="SetOffset"/>, and returns the current offset.</summary>
    Vector2 UpdateOffset()
    {
        bool isClose = Vector2.DistanceSquared(_offset, _wantedOffset) < .1f;
        _offset = isClose ? _wantedOffset : Vector2.Lerp(_wantedOffset, _offset, MathF.Exp(-App.Clock.RealDelta / GlideTime));
        return _offset;
    }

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
