using System.Runtime.InteropServices;

namespace Corvane.World;

/// <summary>Moves signs apart, and away from the HUD, so that each can be seen and clicked. A sign without enough space fades out.</summary>
/// <remarks>All positions are in UI units on the land, not on the screen. So signs stay above their buildings while the player only moves the view.</remarks>
sealed class SignLayout : UIComponent, ILateUpdate
{
    /// <summary>The number of rounds in which signs are moved apart. One isn't enough, because a sign that moves can cover another one.</summary>
    const int Rounds = 10;

    /// <summary>The minimum distance between two signs, in UI units.</summary>
    internal const float Gap = 4;

    /// <summary>How far two signs may overlap before one of them is hidden, in UI units.</summary>
    const float Overlap = 30;

    readonly List<WorldUIAnchor> _anchors = [];
    readonly List<Sign> _signs = [];
    readonly List<(int, int)> _neighbours = [];

    /// <summary>The position of the camera, in UI units on the land. This is also the position of the canvas centre.</summary>
    Vector2 _view;

    /// <summary>Created when it is first needed, because the rectangle is that of the canvas to which this component is added.</summary>
    HudAreas Hud => field ??= new(Rect);

    public void Add(WorldUIAnchor anchor) => _anchors.Add(anchor);

    public void LateUpdate()
    {
        if (WorldController.Instance is not { } world)
            return;
        bool hasHudChanged = Hud.UpdateGroups();
        bool haveSignsChanged = UpdateSigns(world);
        if (!hasHudChanged && !haveSignsChanged)
            return;
        Hud.UpdateButtons();
        MakeRoom();
    }

    /// <summary>Updates the usual positions of all signs. Returns whether the view has moved, or a sign was added, removed, resized or moved.</summary>
    bool UpdateSigns(WorldController world)
    {
        var camera = Cameras.Instance!.TerrainCamera.Object;
        float scale = Rect.Local.Height / (2 * world.CameraController.Size), size = world.CameraController.GetUIScale();
        Vector3 right = camera.Right * scale, up = camera.Up * scale;
        // The results depend on the camera's zoom, but not on its position.
        Vector2 Project(Vector3 point) => new(Vector3.Dot(point, right), Vector3.Dot(point, up));
        var view = Project(camera.WorldPosition);
        bool hasChanged = view != _view;
        _view = view;
        _anchors.RemoveAll(static anchor => anchor.IsDestroyed);
        int count = 0;
        foreach (var anchor in _anchors)
        {
            if (anchor.GetSignArea() is not { } box)
            {
                anchor.Place.Reset();
                continue;
            }
            hasChanged |= SetSign(count, new(
                anchor,
                At: Project(anchor.Point),
                Box: new(box.X * size, box.Y * size, box.Width * size, box.Height * size),
                Height: anchor.Height * up.Y));
            count++;
        }
        hasChanged |= count < _signs.Count;
        _signs.RemoveRange(count, _signs.Count - count);
        return hasChanged;
    }

    /// <summary>Stores a sign, and returns whether it differs from the previous one with this index.</summary>
    bool SetSign(int index, Sign sign)
    {
        if (index == _signs.Count)
            _signs.Add(default);
        var before = _signs[index];
        if (before.Anchor == sign.Anchor && before.At == sign.At && before.Box == sign.Box)
            return false;
        _signs[index] = sign;
        return true;
    }

    /// <summary>Moves all signs apart in several rounds. Then hides those that the HUD still covers, and one of two that still overlap.</summary>
    void MakeRoom()
    {
        var signs = CollectionsMarshal.AsSpan(_signs);
        FindNeighbours(signs);
        foreach (ref var sign in signs)
        {
            sign.Offset = default;
            sign.IsBelowCounter = false;
        }
        for (int round = 0; round < Rounds; round++)
            MoveApart(signs);
        foreach (ref var sign in signs)
            sign.HasNoSpace = IsBehindHud(sign);
        HideOverlapping(signs);
        foreach (var sign in signs)
            sign.Anchor.Place.MoveTo(sign.Offset, hasSpace: !sign.HasNoSpace);
    }

    /// <summary>Runs one round: moves signs away from each other and from the HUD, but not too far from their entities.</summary>
    void MoveApart(Span<Sign> signs)
    {
        foreach (var (one, other) in _neighbours)
            Separate(ref signs[one], ref signs[other]);
        foreach (ref var sign in signs)
        {
            foreach (var counter in Hud.Groups)
                LeaveCounter(ref sign, counter);
            // In front of a high building, a sign may move down as far as the door.
            float lowest = -MathF.Max(sign.Reach.Y, sign.Height + sign.Box.Height / 2);
            sign.Offset = Vector2.Clamp(sign.Offset, new(-sign.Reach.X, lowest), sign.Reach);
        }
    }

    bool IsBehindHud(Sign sign)
    {
        var area = sign.Area.Grow(-Gap);
        // Crowded signs can be pushed into the row of counters at the top. They are hidden if their centre is there.
        if (!sign.Anchor.StaysInSight && Hud.Groups is [var top, ..] && OnLand(top).Contains(area.Center))
            return true;
        foreach (var button in Hud.Buttons)
            if (OnLand(button).Overlaps(area))
                return true;
        return false;
    }

    /// <summary>Hides one of two signs that still overlap: the one that is further away from its usual position.</summary>
    void HideOverlapping(Span<Sign> signs)
    {
        foreach (var (one, other) in _neighbours)
        {
            ref var a = ref signs[one];
            ref var b = ref signs[other];
            if (a.HasNoSpace || b.HasNoSpace || !a.Area.Grow(-Overlap).Overlaps(b.Area))
                continue;
            ref var further = ref a.Offset.LengthSquared() > b.Offset.LengthSquared() ? ref a : ref b;
            further.HasNoSpace = true;
        }
    }

    /// <summary>Finds all pairs of signs that could overlap if both moved as far as they may.</summary>
    void FindNeighbours(ReadOnlySpan<Sign> signs)
    {
        _neighbours.Clear();
        for (int i = 0; i < signs.Length; i++)
            for (int k = i + 1; k < signs.Length; k++)
            {
                var distance = Vector2.Abs(signs[i].At - signs[k].At);
                var room = signs[i].Box.Size + signs[k].Box.Size + signs[i].Reach + signs[k].Reach;
                if (distance.X < room.X && distance.Y < room.Y)
                    _neighbours.Add((i, k));
            }
    }

    /// <summary>Separates overlapping signs: moves both sideways or, if much shorter, the upper one up, or the lower one down if the HUD is above.</summary>
    static void Separate(ref Sign one, ref Sign other)
    {
        RectF a = one.Area, b = other.Area;
        // The distances by which the signs must be moved apart, sideways or upwards.
        float across = MathF.Min(a.Right, b.Right) - MathF.Max(a.X, b.X) + Gap;
        float upwards = MathF.Min(a.Top, b.Top) - MathF.Max(a.Y, b.Y) + Gap;
        if (across <= 0 || upwards <= 0)
            return;
        const float MuchShorter = 1.5f;
        if (across < upwards * MuchShorter)
        {
            // Compares the usual positions, so that signs always keep their order.
            bool isLeft = one.At.X + one.Box.Center.X <= other.At.X + other.Box.Center.X;
            float half = isLeft ? -across / 2 : across / 2;
            one.Offset.X += half;
            other.Offset.X -= half;
            return;
        }
        bool isUpper = one.At.Y > other.At.Y;
        ref var upper = ref isUpper ? ref one : ref other;
        ref var lower = ref isUpper ? ref other : ref one;
        if (upper.IsBelowCounter)
            lower.Offset.Y -= upwards;
        else
            upper.Offset.Y += upwards;
    }

    /// <summary>Converts an area of the HUD to a position on the land.</summary>
    RectF OnLand(RectF hudArea) => hudArea.Shift(_view);

    /// <summary>Moves a sign out of an area of the HUD, in the shortest direction.</summary>
    void LeaveCounter(ref Sign sign, RectF counter)
    {
        RectF area = sign.Area, covered = OnLand(counter);
        float left = area.Right - covered.X, right = covered.Right - area.X, down = area.Top - covered.Y, up = covered.Top - area.Y;
        float shortest = MathF.Min(MathF.Min(left, right), MathF.Min(down, up));
        if (shortest <= 0)
            return;
        sign.Offset += shortest == left ? new(-left, 0)
            : shortest == right ? new(right, 0)
            : shortest == down ? new(0, -down)
            : new Vector2(0, up);
        sign.IsBelowCounter |= shortest == down;
    }

    /// <summary>A sign, and how far it must move.</summary>
    /// <param name="At">The usual position of the sign above its entity.</param>
    /// <param name="Box">The rectangle of the sign, relative to its usual position.</param>
    /// <param name="Height">The height of the usual position above the ground.</param>
    record struct Sign(WorldUIAnchor Anchor, Vector2 At, RectF Box, float Height)
    {
        /// <summary>How far the sign was moved from its usual position above the entity.</summary>
        public Vector2 Offset;

        /// <summary>Whether a part of the HUD is directly above the sign, so that it can't move up.</summary>
        public bool IsBelowCounter;

        /// <summary>Whether the sign must be hidden because there is no space for it.</summary>
        public bool HasNoSpace;

        /// <summary>The maximum offset. Further away, players couldn't tell to which building the sign belongs.</summary>
        public readonly Vector2 Reach => Box.Size + new Vector2(Box.Height);

        public readonly RectF Area => Box.Shift(At).Shift(Offset);
    }
}
