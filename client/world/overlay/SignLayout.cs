using System.Runtime.InteropServices;
using Corvane.Gui.Shell;

namespace Corvane.World;

/// <summary>Moves signs apart, and away from the HUD, so that each can be seen and clicked. A sign without enough space fades out.</summary>
/// <remarks>Positions are computed relative to the land, not the screen. So signs stay above their buildings while the player only moves the view.</remarks>
sealed class SignLayout : UIComponent, ILateUpdate
{
    /// <summary>The number of rounds in which signs are moved apart. One isn't enough, because a sign that moves can cover another one.</summary>
    const int Rounds = 10;

    /// <summary>The minimum distance between two signs, in UI units.</summary>
    const float Gap = 4;

    /// <summary>How far small marks on signs, such as a check mark, extend beyond them, in UI units. They may overlap other signs, but not the HUD.</summary>
    const float Mark = 14;

    /// <summary>How far two signs may overlap before one of them is hidden, in UI units.</summary>
    const float Overlap = 30;

    /// <summary>The minimum gap for signs between the HUD and an edge of the window, in UI units. <see cref="TopHeight"/> applies to the upper edge.</summary>
    const float EdgeWidth = 60, TopHeight = 230;

    readonly List<WorldUIAnchor> _anchors = [];
    readonly List<Sign> _signs = [];
    readonly List<(int, int)> _neighbours = [];
    readonly List<RectF> _counters = [];

    /// <summary>The areas of the single HUD elements, relative to the centre of the canvas. Signs may appear in the gaps between them.</summary>
    readonly List<RectF> _buttons = [];
    Vector2 _view;

    public void Add(WorldUIAnchor anchor) => _anchors.Add(anchor);

    public void LateUpdate()
    {
        if (WorldController.Instance is not { } world)
            return;
        var canvas = Rect.Local;
        bool hasChanged = FindCounters(canvas) | FindSigns(world, canvas.Height);
        if (!hasChanged)
            return;
        FindButtons();
        MakeRoom();
    }

    /// <summary>Finds the areas that the HUD covers, and returns whether they have changed. While the HUD is hidden, the last areas are kept.</summary>
    bool FindCounters(RectF canvas)
    {
        if (MainScreen.Instance is not { Quests.Object.Active: true } main)
            return false;
        // The first area is the row of counters at the top, including the gaps between them.
        bool hasChanged = SetCounter(0, canvas, canvas.Min with { Y = canvas.Top - WorldUIAnchor.Top - Gap }, canvas.Max);
        for (int i = 0; i < main.Areas.Count; i++)
            hasChanged |= FindArea(main.Areas[i].Rect)?.Grow(Mark) is { } area
                ? SetCounter(i + 1, canvas, area.Min, area.Max)
                : SetCounter(i + 1, canvas, canvas.Max, canvas.Max);
        return hasChanged;
    }

    /// <summary>Finds the areas of the individual HUD elements. Signs may appear in the gaps between them.</summary>
    void FindButtons()
    {
        if (MainScreen.Instance is not { Quests.Object.Active: true } main)
            return;
        var middle = Rect.Local.Center;
        _buttons.Clear();
        foreach (var area in main.Areas)
            for (int i = 0; i < area.Children.Count; i++)
                if (area.Children[i] is { Active: true, HasRect: true } button && FindArea(button.Rect) is { } covered)
                    _buttons.Add(covered with { X = covered.X - middle.X, Y = covered.Y - middle.Y });
    }

    /// <summary>Returns the area of this canvas that an object of another canvas covers. Null if the object has no size.</summary>
    RectF? FindArea(UIRect part) =>
        part is { Width: > 0, Height: > 0 } && Rect.FromScreen(part.ScreenAt(0, 0), out var min) && Rect.FromScreen(part.ScreenAt(1, 1), out var max)
            ? RectF.FromCorners(min, max)
            : null;

    bool SetCounter(int index, RectF canvas, Vector2 min, Vector2 max)
    {
        // Extends the area beyond the edge of the window, so that signs are moved towards the centre.
        const float Far = 2000;
        var covered = RectF.FromCorners(
            new Vector2(min.X < canvas.X + EdgeWidth ? min.X - Far : min.X, min.Y < canvas.Y + EdgeWidth ? min.Y - Far : min.Y) - canvas.Center,
            new Vector2(max.X > canvas.Right - EdgeWidth ? max.X + Far : max.X, max.Y > canvas.Top - TopHeight ? max.Y + Far : max.Y) - canvas.Center);
        while (index >= _counters.Count)
            _counters.Add(default);
        // Small changes are ignored, since counters grow a little when something is added.
        if (Vector2.DistanceSquared(covered.Min, _counters[index].Min) + Vector2.DistanceSquared(covered.Max, _counters[index].Max) < 100)
            return false;
        _counters[index] = covered;
        return true;
    }

    /// <returns>Whether the view has moved, or a sign was added, removed, resized or moved.</returns>
    bool FindSigns(WorldController world, float height)
    {
        // Computed as if the camera were at the origin, so that the positions change only when the camera zooms, not when it moves.
        var camera = Cameras.Instance!.TerrainCamera.Object;
        float scale = height / (2 * world.CameraController.Size), size = world.CameraController.GetUIScale();
        Vector3 right = camera.Right * scale, up = camera.Up * scale;
        var view = new Vector2(Vector3.Dot(camera.WorldPosition, right), Vector3.Dot(camera.WorldPosition, up));
        bool hasChanged = view != _view;
        _view = view;
        int count = 0;
        for (int i = 0; i < _anchors.Count; i++)
        {
            var anchor = _anchors[i];
            if (anchor.IsDestroyed)
            {
                _anchors.RemoveAt(i--);
                continue;
            }
            if (anchor.GetSignArea() is not { } box)
            {
                anchor.SetOffset(default, isCovered: false, isNew: true);
                anchor.IsPlaced = false;
                continue;
            }
            var point = anchor.Point;
            var sign = new Sign(
                anchor,
                new(Vector3.Dot(point, right), Vector3.Dot(point, up)),
                new(box.X * size, box.Y * size, box.Width * size, box.Height * size),
                anchor.Height * up.Y);
            if (count == _signs.Count)
                _signs.Add(default);
            if (_signs[count] is var before && (before.Anchor != anchor || before.At != sign.At || before.Box != sign.Box))
            {
                _signs[count] = sign;
                hasChanged = true;
            }
            count++;
        }
        hasChanged |= count < _signs.Count;
        _signs.RemoveRange(count, _signs.Count - count);
        return hasChanged;
    }

    void MakeRoom()
    {
        var signs = CollectionsMarshal.AsSpan(_signs);
        FindNeighbours(signs);
        foreach (ref var sign in signs)
            (sign.Offset, sign.IsBelowCounter) = (default, false);
        for (int round = 0; round < Rounds; round++)
        {
            foreach (var (one, other) in _neighbours)
                Separate(ref signs[one], ref signs[other]);
            foreach (ref var sign in signs)
            {
                foreach (var counter in _counters)
                    LeaveCounter(ref sign, counter);
                // In front of a high building, a sign may move down as far as the door.
                sign.Offset = Vector2.Clamp(sign.Offset, new(-sign.Reach.X, -MathF.Max(sign.Reach.Y, sign.Height + sign.Box.Height / 2)), sign.Reach);
            }
        }
        foreach (ref var sign in signs)
            sign.IsCovered = IsCovered(sign);
        foreach (var (one, other) in _neighbours)
            if (signs[one] is { IsCovered: false } a && signs[other] is { IsCovered: false } b && a.Area.Grow(-Overlap).Overlaps(b.Area))
                // Hides the sign that is further away from its usual position.
                signs[a.Offset.LengthSquared() > b.Offset.LengthSquared() ? one : other].IsCovered = true;
        foreach (ref var sign in signs)
        {
            sign.Anchor.SetOffset(sign.Offset, sign.IsCovered, isNew: !sign.Anchor.IsPlaced);
            sign.Anchor.IsPlaced = true;
        }
    }

    bool IsCovered(Sign sign)
    {
        var area = sign.Area;
        var seen = (area with { X = area.X - _view.X, Y = area.Y - _view.Y }).Grow(-Gap);
        // Crowded signs can be pushed into the row of counters at the top. They are hidden if their centre is there.
        if (!sign.Anchor.StaysInSight && _counters is [var top, ..] && top.Contains(seen.Center))
            return true;
        foreach (var button in _buttons)
            if (seen.Overlaps(button))
                return true;
        return false;
    }

    /// <summary>Finds all pairs of signs that could overlap if both moved as far as they may.</summary>
    void FindNeighbours(ReadOnlySpan<Sign> signs)
    {
        _neighbours.Clear();
        for (int i = 0; i < signs.Length; i++)
            for (int k = i + 1; k < signs.Length; k++)
            {
                var (distance, room) = (Vector2.Abs(signs[i].At - signs[k].At), signs[i].Box.Size + signs[k].Box.Size + signs[i].Reach + signs[k].Reach);
                if (distance.X < room.X && distance.Y < room.Y)
                    _neighbours.Add((i, k));
            }
    }

    /// <summary>Separates overlapping signs: moves both sideways or, if much shorter, the upper one up, or the lower one down if the HUD is above.</summary>
    static void Separate(ref Sign one, ref Sign other)
    {
        var (a, b) = (one.Area, other.Area);
        float across = MathF.Min(a.Right, b.Right) - MathF.Max(a.X, b.X) + Gap, upwards = MathF.Min(a.Top, b.Top) - MathF.Max(a.Y, b.Y) + Gap;
        if (across <= 0 || upwards <= 0)
            return;
        if (across < upwards * 1.5f)
        {
            var aside = new Vector2(one.At.X + one.Box.Center.X <= other.At.X + other.Box.Center.X ? -across / 2 : across / 2, 0);
            one.Offset += aside;
            other.Offset -= aside;
        }
        else if (one.At.Y > other.At.Y)
            Rise(ref one, ref other, upwards);
        else
            Rise(ref other, ref one, upwards);
    }

    static void Rise(ref Sign far, ref Sign near, float distance)
    {
        if (far.IsBelowCounter)
            near.Offset.Y -= distance;
        else
            far.Offset.Y += distance;
    }

    /// <summary>Moves a sign out of an area of the HUD, in the shortest direction.</summary>
    void LeaveCounter(ref Sign sign, RectF counter)
    {
        var (area, covered) = (sign.Area, counter with { X = counter.X + _view.X, Y = counter.Y + _view.Y });
        float left = area.Right - covered.X, right = covered.Right - area.X, down = area.Top - covered.Y, up = covered.Top - area.Y;
        float least = MathF.Min(MathF.Min(left, right), MathF.Min(down, up));
        if (least <= 0)
            return;
        sign.Offset += least == left ? new(-left, 0) : least == right ? new(right, 0) : least == down ? new(0, -down) : new(0, up);
        sign.IsBelowCounter |= least == down;
    }

    /// <param name="Anchor">The component that positions the sign.</param>
    /// <param name="At">The usual position of the sign: above its entity.</param>
    /// <param name="Box">The rectangle of the sign, relative to <paramref name="At"/>.</param>
    /// <param name="Height">The height of <paramref name="At"/> above the ground.</param>
    record struct Sign(WorldUIAnchor Anchor, Vector2 At, RectF Box, float Height)
    {
        /// <summary>How far the sign was moved from its usual position above the entity.</summary>
        public Vector2 Offset;

        /// <summary>Whether a part of the HUD is directly above the sign, so that it can't move up.</summary>
        public bool IsBelowCounter;

        /// <summary>Whether the sign must be hidden because there is no space for it.</summary>
        public bool IsCovered;

        /// <summary>The maximum offset. Further away, players couldn't tell to which building the sign belongs.</summary>
        public readonly Vector2 Reach => Box.Size + new Vector2(Box.Height);

        public readonly RectF Area => new(At.X + Box.X + Offset.X, At.Y + Box.Y + Offset.Y, Box.Width, Box.Height);
    }
}
