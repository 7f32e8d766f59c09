namespace Corvane.World;

/// <summary>Moves signs apart, and away from the HUD, so that each can be seen and clicked. A sign without enough space fades out.</summary>
/// <remarks>This happens in each frame in which the view moves. So all objects and lists are used again, and no memory is allocated.</remarks>
/// <param name="hud">The areas that the HUD covers, relative to the canvas centre.</param>
sealed class SignCrowd(HudAreas hud)
{
    /// <summary>The number of rounds in which signs are moved apart. One isn't enough, because a sign that moves can cover another one.</summary>
    const int Rounds = 10;

    /// <summary>How far a sign may overlap another one, or a button of the HUD, before it is hidden, in UI units.</summary>
    const float SignOverlap = 30, ButtonOverlap = 4;

    readonly List<MovableSign> _signs = [];

    /// <summary>The pairs of signs that could overlap.</summary>
    readonly List<(MovableSign, MovableSign)> _neighbours = [];

    /// <summary>The position of the canvas centre on the land. Areas of the HUD are shifted by it, since signs have positions on the land.</summary>
    Vector2 _view;

    /// <summary>Gives each sign its new position, to which it then glides, or hides it.</summary>
    /// <param name="visible">The signs at their usual positions.</param>
    /// <param name="view">The position of the canvas centre on the land.</param>
    public void MakeRoom(List<VisibleSign> visible, Vector2 view)
    {
        _view = view;
        while (_signs.Count < visible.Count)
            _signs.Add(new());
        _signs.RemoveRange(visible.Count, _signs.Count - visible.Count);
        for (int i = 0; i < visible.Count; i++)
            _signs[i].Start(visible[i]);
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
        _neighbours.Clear();
        for (int i = 0; i < _signs.Count; i++)
            for (int k = i + 1; k < _signs.Count; k++)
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
            if (hud.TopRow is { } row)
                sign.Leave(row.Shift(_view));
            foreach (var group in hud.Groups)
                sign.Leave(group.Shift(_view));
            sign.StayNear();
        }
    }

    bool IsBehindHud(MovableSign sign)
    {
        var area = sign.Area.Grow(-ButtonOverlap);
        // Crowded signs can be pushed into the row of counters at the top. They are hidden if their centre is there.
        bool isInTopRow = !sign.Anchor.StaysInSight && hud.TopRow?.Shift(_view).Contains(area.Center) == true;
        if (isInTopRow)
            return true;
        foreach (var button in hud.Buttons)
            if (button.Shift(_view).Overlaps(area))
                return true;
        return false;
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
