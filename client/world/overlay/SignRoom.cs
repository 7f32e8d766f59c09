using System.Runtime.InteropServices;
using Corvane.Gui.Shell;

namespace Corvane.World;

/// <summary>Lets the signs that wait over the land make room for each other and for the counters, so that each can be seen and clicked. One that finds none fades.</summary>
/// <remarks>It reckons on the land, not on the screen: while the player only looks around, signs stay where they are over their buildings.</remarks>
sealed class SignRoom : UIComponent, ILateUpdate
{
    /// <summary>Rounds in which all push each other. A crowd needs a few.</summary>
    const int Rounds = 10;

    /// <summary>Between two of them, in units of the canvas.</summary>
    const float Gap = 4;

    /// <summary>Marks reach out of their signs so far. Between two signs that does no harm.</summary>
    const float Mark = 14;

    /// <summary>So much of two signs may lie over each other before one goes.</summary>
    const float Overlap = 30;

    /// <summary>What lies so near to an edge of the window leaves no room behind it.</summary>
    const float EdgeWidth = 60, TopHeight = 230;

    readonly List<WorldUIPlace> _places = [];
    readonly List<Sign> _signs = [];
    readonly List<(int, int)> _neighbours = [];
    readonly List<RectF> _counters = [];

    /// <summary>All that lies in the counters' areas, as these from the middle of the canvas.</summary>
    readonly List<RectF> _buttons = [];
    Vector2 _view;

    public void Add(WorldUIPlace place) => _places.Add(place);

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

    /// <summary>From the middle of the canvas. While another screen hides some of them, they keep their room.</summary>
    bool FindCounters(RectF canvas)
    {
        if (MainScreen.Instance is not { Quests.Object.Active: true } main)
            return false;
        // Between those at the top nobody looks for a sign.
        bool hasChanged = SetCounter(0, canvas, canvas.Min with { Y = canvas.Top - WorldUIPlace.Top - Gap }, canvas.Max);
        for (int i = 0; i < main.Areas.Count; i++)
            hasChanged |= FindArea(main.Areas[i].Rect)?.Grow(Mark) is { } area ? SetCounter(i + 1, canvas, area.Min, area.Max) : SetCounter(i + 1, canvas, canvas.Max, canvas.Max);
        return hasChanged;
    }

    /// <summary>An area has gaps through which the land is seen, and what stands there.</summary>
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

    /// <summary>Where something of another canvas lies on this one. Null when it takes no room.</summary>
    RectF? FindArea(UIRect part) =>
        part is { Width: > 0, Height: > 0 } && Rect.FromScreen(part.ScreenAt(0, 0), out var min) && Rect.FromScreen(part.ScreenAt(1, 1), out var max) ? RectF.FromCorners(min, max) : null;

    bool SetCounter(int index, RectF canvas, Vector2 min, Vector2 max)
    {
        // Nothing is pushed behind it, only back into the view.
        const float Far = 2000;
        var covered = RectF.FromCorners(
            new Vector2(min.X < canvas.X + EdgeWidth ? min.X - Far : min.X, min.Y < canvas.Y + EdgeWidth ? min.Y - Far : min.Y) - canvas.Center,
            new Vector2(max.X > canvas.Right - EdgeWidth ? max.X + Far : max.X, max.Y > canvas.Top - TopHeight ? max.Y + Far : max.Y) - canvas.Center);
        while (index >= _counters.Count)
            _counters.Add(default);
        // They swell a little when something arrives.
        if (Vector2.DistanceSquared(covered.Min, _counters[index].Min) + Vector2.DistanceSquared(covered.Max, _counters[index].Max) < 100)
            return false;
        _counters[index] = covered;
        return true;
    }

    /// <returns>Something has come, gone, grown or moved.</returns>
    bool FindSigns(WorldController world, float height)
    {
        // As the camera sees the land, but for where it is: so all numbers stay the same to the last digit while it only moves.
        var camera = Cameras.Instance!.TerrainCamera.Object;
        float scale = height / (2 * world.CameraController.Size), size = world.CameraController.GetUIScale();
        Vector3 right = camera.Right * scale, up = camera.Up * scale;
        var view = new Vector2(Vector3.Dot(camera.WorldPosition, right), Vector3.Dot(camera.WorldPosition, up));
        bool hasChanged = view != _view;
        _view = view;
        int count = 0;
        for (int i = 0; i < _places.Count; i++)
        {
            var place = _places[i];
            if (place.IsDestroyed)
            {
                _places.RemoveAt(i--);
                continue;
            }
            if (place.FindSign() is not { } box)
            {
                place.MakeWay(default, isCovered: false, isNew: true);
                continue;
            }
            var point = place.Point;
            var sign = new Sign(place, new(Vector3.Dot(point, right), Vector3.Dot(point, up)), new(box.X * size, box.Y * size, box.Width * size, box.Height * size), place.Height * up.Y);
            if (count == _signs.Count)
                _signs.Add(default);
            if (_signs[count] is var before && (before.Place != place || before.At != sign.At || before.Box != sign.Box))
            {
                _signs[count] = sign with { IsNew = before.Place != place };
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
            (sign.Way, sign.IsBelowCounter) = (default, false);
        for (int round = 0; round < Rounds; round++)
        {
            foreach (var (one, other) in _neighbours)
                Part(ref signs[one], ref signs[other]);
            foreach (ref var sign in signs)
            {
                foreach (var counter in _counters)
                    LeaveCounter(ref sign, counter);
                // Before a high building it may sink to the door.
                sign.Way = Vector2.Clamp(sign.Way, new(-sign.Reach.X, -MathF.Max(sign.Reach.Y, sign.Height + sign.Box.Height / 2)), sign.Reach);
            }
        }
        foreach (ref var sign in signs)
            sign.IsCovered = IsCovered(sign);
        foreach (var (one, other) in _neighbours)
            if (signs[one] is { IsCovered: false } a && signs[other] is { IsCovered: false } b && a.Area.Grow(-Overlap).Overlaps(b.Area))
                // The other one is nearer to its place.
                signs[a.Way.LengthSquared() > b.Way.LengthSquared() ? one : other].IsCovered = true;
        foreach (ref var sign in signs)
        {
            sign.Place.MakeWay(sign.Way, sign.IsCovered, sign.IsNew);
            sign.IsNew = false;
        }
    }

    bool IsCovered(Sign sign)
    {
        var area = sign.Area;
        var seen = (area with { X = area.X - _view.X, Y = area.Y - _view.Y }).Grow(-Gap);
        // Where many meet, some are pushed a little below the row at the top.
        if (!sign.Place.StaysInSight && _counters is [var top, ..] && top.Contains(seen.Center))
            return true;
        foreach (var button in _buttons)
            if (seen.Overlaps(button))
                return true;
        return false;
    }

    /// <summary>Those that may ever meet.</summary>
    void FindNeighbours(ReadOnlySpan<Sign> signs)
    {
        _neighbours.Clear();
        for (int i = 0; i < signs.Length; i++)
            for (int k = i + 1; k < signs.Length; k++)
            {
                var (way, room) = (Vector2.Abs(signs[i].At - signs[k].At), signs[i].Box.Size + signs[k].Box.Size + signs[i].Reach + signs[k].Reach);
                if (way.X < room.X && way.Y < room.Y)
                    _neighbours.Add((i, k));
            }
    }

    /// <summary>Both step aside, or the one further away rises: whichever is shorter. Where it can't, the other one sinks.</summary>
    static void Part(ref Sign one, ref Sign other)
    {
        var (a, b) = (one.Area, other.Area);
        float across = MathF.Min(a.Right, b.Right) - MathF.Max(a.X, b.X) + Gap, upwards = MathF.Min(a.Top, b.Top) - MathF.Max(a.Y, b.Y) + Gap;
        if (across <= 0 || upwards <= 0)
            return;
        if (across < upwards * 1.5f)
        {
            var aside = new Vector2(one.At.X + one.Box.Center.X <= other.At.X + other.Box.Center.X ? -across / 2 : across / 2, 0);
            one.Way += aside;
            other.Way -= aside;
        }
        else if (one.At.Y > other.At.Y)
            Rise(ref one, ref other, upwards);
        else
            Rise(ref other, ref one, upwards);
    }

    static void Rise(ref Sign far, ref Sign near, float way)
    {
        if (far.IsBelowCounter)
            near.Way.Y -= way;
        else
            far.Way.Y += way;
    }

    /// <summary>By the shortest way.</summary>
    void LeaveCounter(ref Sign sign, RectF counter)
    {
        var (area, covered) = (sign.Area, counter with { X = counter.X + _view.X, Y = counter.Y + _view.Y });
        float left = area.Right - covered.X, right = covered.Right - area.X, down = area.Top - covered.Y, up = covered.Top - area.Y;
        float least = MathF.Min(MathF.Min(left, right), MathF.Min(down, up));
        if (least <= 0)
            return;
        sign.Way += least == left ? new(-left, 0) : least == right ? new(right, 0) : least == down ? new(0, -down) : new(0, up);
        sign.IsBelowCounter |= least == down;
    }

    /// <param name="Place">Moves it.</param>
    /// <param name="At">The point over the land to which it belongs.</param>
    /// <param name="Box">Its rectangle, from there.</param>
    /// <param name="Height">How far it is from there down to the ground.</param>
    record struct Sign(WorldUIPlace Place, Vector2 At, RectF Box, float Height)
    {
        /// <summary>How far it has left its place.</summary>
        public Vector2 Way;

        /// <summary>It can't rise.</summary>
        public bool IsBelowCounter;

        /// <summary>It has found no room.</summary>
        public bool IsCovered;

        /// <summary>Nobody has seen it anywhere else.</summary>
        public bool IsNew;

        /// <summary>How far it may. Further away it would belong to nothing.</summary>
        public readonly Vector2 Reach => Box.Size + new Vector2(Box.Height);

        public readonly RectF Area => new(At.X + Box.X + Way.X, At.Y + Box.Y + Way.Y, Box.Width, Box.Height);
    }
}
