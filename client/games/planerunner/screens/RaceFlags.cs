using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>The signs on the far bank of the river: one at the start, one at the finish, and others at regular distances in between.</summary>
public sealed class RaceFlags : UIComponent
{
    /// <summary>The distance between two signs along the river, in UI units.</summary>
    const float flagStep = 1000;

    /// <summary>The difference between the numbers on two neighbouring signs on the river bank.</summary>
    const int indexStep = 5;

    /// <summary>How far the signs are above the middle of the screen, and how far each extends to the left and right of its position, in UI units.</summary>
    const float Height = 356, Reach = 120;

    readonly List<FlagView> _flags = [];
    readonly ViewPool<FlagView> _flagsPool;
    readonly CanvasGroup _group = new();

    /// <summary>The index of the next sign that will appear: 0 is the one at the start. -1 after the one at the finish.</summary>
    int _next;

    public RaceFlags()
    {
        _flagsPool = new(() => Object.AddChild(new FlagView()));
        // With a canvas of their own, the signs on the river bank can move without causing the rest of the screen to be rebuilt.
        With = [new Canvas(), _group];
        Rect.Size = default;
    }

    /// <summary>Removes the signs of the previous race from the river bank.</summary>
    public Task Reset()
    {
        while (_flags.Count > 0)
            Remove(0);
        _next = 0;
        _group.Alpha = 1;
        return _flagsPool.Prepare(5);
    }

    /// <summary>Fades out the signs on the river bank at the end of the race.</summary>
    public void Leave() => _group.FadeTo(0, .5f);

    /// <summary>Moves the signs on the river bank to the left as the plane flies past. New signs appear at the right edge of the screen.</summary>
    public void Move(AirPlaneMiniGame game)
    {
        float eye = game.Course.ScrollPosition + RaceCourse.CameraLead, edge = KitCanvas.Width / 2 + Reach;
        while (_next >= 0)
        {
            float position = MathF.Min(_next * flagStep, game.Finish);
            if (position - eye >= edge)
                break;
            bool isFinish = position >= game.Finish;
            var flag = _flagsPool.CreateObject();
            // The signs at the start and at the finish show a chequered flag, for which the number is 0.
            flag.Spawn(position, isFinish ? 0 : _next * indexStep);
            _flags.Add(flag);
            _next = isFinish ? -1 : _next + 1;
        }
        for (int i = _flags.Count - 1; i >= 0; i--)
            if (_flags[i].X - eye < -edge)
                Remove(i);
            else
                _flags[i].Rect.Position = new(_flags[i].X - eye, Height);
    }

    void Remove(int index)
    {
        _flagsPool.RemoveObject(_flags[index]);
        _flags.RemoveAt(index);
    }
}
