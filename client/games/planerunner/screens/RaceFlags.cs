using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>The signs on the far bank of the river: one at the start, one at the finish, and others at regular distances in between.</summary>
public sealed class RaceFlags : UIComponent
{
    /// <summary>The distance between two signs, in UI units, and the difference between their numbers.</summary>
    const float flagStep = 1000;
    const int indexStep = 5;

    /// <summary>How far the signs are above the middle of the screen, and how far each extends to the left and right of its position, in UI units.</summary>
    const float Height = 356, Reach = 120;

    readonly ViewPool<FlagView> _flagsPool;
    readonly CanvasGroup _group = new();

    /// <summary>The signs on the screen, from left to right.</summary>
    readonly Queue<FlagView> _flags = new();

    /// <summary>The index of the next sign that will appear. The sign at the start has index 0.</summary>
    int _next;

    public RaceFlags()
    {
        _flagsPool = new(() => Object.AddChild(new FlagView()));
        // With a canvas of their own, the signs can move without causing the rest of the screen to be rebuilt.
        With = [new Canvas(), _group];
        Rect.Size = default;
    }

    /// <summary>Removes the signs of the previous race. Completes when there are enough hidden signs for the next one.</summary>
    public Task Reset()
    {
        while (_flags.TryDequeue(out var flag))
            _flagsPool.RemoveObject(flag);
        _next = 0;
        _group.Alpha = 1;
        return _flagsPool.Prepare(count: 5);
    }

    /// <summary>Fades out the signs at the end of the race.</summary>
    public void Leave() => _group.FadeTo(0, .5f);

    /// <summary>Moves the signs to the left as the plane flies past. New ones appear at the right edge of the screen.</summary>
    public void Move(AirPlaneMiniGame game)
    {
        float middle = game.Course.ScrollPosition + RaceCourse.CameraLead, edge = KitCanvas.Width / 2 + Reach;
        AddSigns(middle + edge, game.Finish);
        while (_flags.TryPeek(out var first) && first.X < middle - edge)
            _flagsPool.RemoveObject(_flags.Dequeue());
        foreach (var flag in _flags)
            flag.Rect.Position = new(flag.X - middle, Height);
    }

    /// <summary>Adds the signs that are still missing before a position along the river.</summary>
    void AddSigns(float end, float finish)
    {
        // The last sign stands at the finish, where its distance from the previous one is usually shorter.
        int last = (int)MathF.Ceiling(finish / flagStep);
        for (; _next <= last && PositionOf(_next) < end; _next++)
        {
            var flag = _flagsPool.CreateObject();
            // The signs at the start and at the finish show a chequered flag, for which the number is 0.
            flag.Spawn(PositionOf(_next), _next == last ? 0 : _next * indexStep);
            _flags.Enqueue(flag);
        }

        float PositionOf(int index) => MathF.Min(index * flagStep, finish);
    }
}
