namespace Corvane.World;

/// <summary>A sign that <see cref="SignCrowd"/> moves aside. All lengths are in UI units on the land.</summary>
sealed class MovableSign
{
    VisibleSign _usual;

    /// <summary>Whether a part of the HUD is directly above the sign, so that it can't move up.</summary>
    bool _isBelowHud;

    public WorldUIAnchor Anchor => _usual.Anchor;

    /// <summary>How far the sign is away from its usual position above the entity.</summary>
    public Vector2 Offset { get; private set; }

    public RectF Area => _usual.Box.Shift(_usual.At).Shift(Offset);

    /// <summary>Whether there is enough space for the sign. If not, it will be hidden.</summary>
    public bool HasSpace { get; set; }

    /// <summary>The maximum offset to the sides and upwards. Further away, players couldn't tell to which building the sign belongs.</summary>
    Vector2 Reach => _usual.Box.Size + new Vector2(_usual.Box.Height);

    float UsualX => _usual.At.X + _usual.Box.Center.X;

    /// <summary>Begins again at the usual position of a sign, which can be another one than before.</summary>
    public void Start(VisibleSign usual)
    {
        _usual = usual;
        _isBelowHud = false;
        Offset = default;
    }

    /// <summary>Moves two signs apart if they overlap: both sideways or, if that is much shorter, one of them up or down.</summary>
    public static void Separate(MovableSign one, MovableSign other)
    {
        const float muchShorter = 1.5f;
        RectF a = one.Area, b = other.Area;
        // How far the signs must be moved apart in each direction. If one of the distances isn't positive, there is enough space.
        float sideways = MathF.Min(a.Right, b.Right) - MathF.Max(a.X, b.X) + SignLayout.Gap;
        float upwards = MathF.Min(a.Top, b.Top) - MathF.Max(a.Y, b.Y) + SignLayout.Gap;
        if (sideways <= 0 || upwards <= 0)
            return;
        // The usual positions decide which sign moves where, so that signs always keep their order.
        if (sideways < upwards * muchShorter)
        {
            var (left, right) = one.UsualX <= other.UsualX ? (one, other) : (other, one);
            left.Offset -= new Vector2(sideways / 2, 0);
            right.Offset += new Vector2(sideways / 2, 0);
            return;
        }
        var (upper, lower) = one._usual.At.Y > other._usual.At.Y ? (one, other) : (other, one);
        if (upper._isBelowHud)
            lower.Offset -= new Vector2(0, upwards);
        else
            upper.Offset += new Vector2(0, upwards);
    }

    /// <summary>Returns whether two signs could overlap if both moved as far as they may.</summary>
    public bool CanMeet(MovableSign other)
    {
        var distance = Vector2.Abs(_usual.At - other._usual.At);
        var room = _usual.Box.Size + other._usual.Box.Size + Reach + other.Reach;
        return distance.X < room.X && distance.Y < room.Y;
    }

    /// <summary>Moves the sign out of an area of the HUD, in the shortest direction.</summary>
    public void Leave(RectF hudArea)
    {
        var area = Area;
        float left = area.Right - hudArea.X, right = hudArea.Right - area.X, down = area.Top - hudArea.Y, up = hudArea.Top - area.Y;
        float shortest = MathF.Min(MathF.Min(left, right), MathF.Min(down, up));
        if (shortest <= 0)
            return;
        Offset += shortest == left ? new(-left, 0)
            : shortest == right ? new(right, 0)
            : shortest == down ? new(0, -down)
            : new Vector2(0, up);
        _isBelowHud |= shortest == down;
    }

    /// <summary>Moves the sign back if it is too far away from its entity.</summary>
    public void StayNear()
    {
        // In front of a high building, a sign may move down as far as the door.
        float lowest = -MathF.Max(Reach.Y, _usual.Height + _usual.Box.Height / 2);
        Offset = Vector2.Clamp(Offset, new(-Reach.X, lowest), Reach);
    }
}
