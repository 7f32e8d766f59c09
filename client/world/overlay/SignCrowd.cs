namespace Corvane.World;

/// <summary>Moves signs apart, and away from the HUD, so that each can be seen and clicked. A sign without enough space fades out.</summary>
/// <param name="visible">The signs at their usual positions.</param>
/// <param name="hud">The areas that the HUD covers, relative to the canvas centre.</param>
/// <param name="view">The position of the canvas centre on the land. Areas of the HUD are shifted by it, since signs have positions on the land.</param>
sealed class SignCrowd(IEnumerable<VisibleSign> visible, HudAreas hud, Vector2 view)
{
    /// <summary>The number of rounds in which signs are moved apart. One isn't enough, because a sign that moves can cover another one.</summary>
    const int Rounds = 10;

    /// <summary>How far a sign may overlap another one, or a button of the HUD, before it is hidden, in UI units.</summary>
    const float SignOverlap = 30, ButtonOverlap = 4;

    readonly MovableSign[] _signs = [.. visible.Select(sign => new MovableSign(sign))];

    /// <summary>The pairs of signs that could overlap.</summary>
    readonly List<(MovableSign, MovableSign)> _neighbours = [];

    /// <summary>Gives each sign its new position, to which it then glides, or hides it. To be called once.</summary>
    public void MakeRoom()
    {
        FindNeighbours();
        for (int round = 0; round < Rounds; round++)
            MoveApart();
        foreach (var sign in _signs)
            sign.HasSpace = !IsBehindHud(sign);
        HideOverlapping();
        foreach (var sign in _signs)
            sign.Anchor.Place.MoveTo(sign.Offset, sign.HasSpace);
    }

    void FindNeighbours()
    {
        for (int i = 0; i < _signs.Length; i++)
            for (int k = i + 1; k < _signs.Length; k++)
                if (_signs[i].CanMeet(_signs[k]))
                    _neighbours.Add((_signs[i], _signs[k]));
    }

    /// <summary>Runs one round: moves signs away from each other and from the HUD, but not too far from their entities.</summary>
    void MoveApart()
    {
        foreach (var (one, other) in _neighbours)
            MovableSign.Separate(one, other);
        foreach (var sign in _signs)
        {
            foreach (var group in hud.Groups)
                sign.Leave(group.Shift(view));
            sign.StayNear();
        }
    }

    bool IsBehindHud(MovableSign sign)
    {
        var area = sign.Area.Grow(-ButtonOverlap);
        // Crowded signs can be pushed into the row of counters at the top. They are hidden if their centre is there.
        bool isInTopRow = !sign.Anchor.StaysInSight && hud.TopRow?.Shift(view).Contains(area.Center) == true;
        return isInTopRow || hud.Buttons.Exists(button => button.Shift(view).Overlaps(area));
    }

    /// <summary>Hides one of two signs that still overlap: the one that is further away from its usual position.</summary>
    void HideOverlapping()
    {
        foreach (var (one, other) in _neighbours)
            if (one.HasSpace && other.HasSpace && one.Area.Grow(-SignOverlap).Overlaps(other.Area))
            {
                var further = one.Offset.LengthSquared() > other.Offset.LengthSquared() ? one : other;
                further.HasSpace = false;
            }
    }
}
