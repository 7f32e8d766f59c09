using Corvane.Games;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>The signs on the far bank: one where the race begins, one after each stretch, and one at its end.</summary>
public sealed class RaceFlags : UIComponent
{
    const float flagStep = 1000;

    /// <summary>How much the numbers on the signs grow.</summary>
    const int indexStep = 5;

    /// <summary>Where they stand: above the middle of the screen, and how far they are seen beyond their place.</summary>
    const float Height = 356, Reach = 120;

    readonly List<FlagView> _flags = [];
    readonly ViewPool<FlagView> _flagsPool;
    readonly CanvasGroup _group = new();
    int _next;

    public RaceFlags()
    {
        _flagsPool = new(() => Object.AddChild(new FlagView()));
        // What moves all the time mustn't make the rest of the screen anew.
        With = [new Canvas(), _group];
        Rect.Size = default;
    }

    /// <summary>A new race begins.</summary>
    public Task Reset()
    {
        while (_flags.Count > 0)
            Remove(0);
        _next = 0;
        _group.Alpha = 1;
        return _flagsPool.Prepare(5);
    }

    /// <summary>The race is over.</summary>
    public void Leave() => _group.FadeTo(0, .5f);

    /// <summary>The plane has moved.</summary>
    public void Move(AirPlaneMiniGame game)
    {
        float eye = game.Course.Way + RaceCourse.Ahead, edge = KitCanvas.Width / 2 + Reach;
        while (_next >= 0 && GetPlace(game) is var place && place - eye < edge)
        {
            var flag = _flagsPool.CreateObject();
            flag.Spawn(place, place < game.Finish ? _next * indexStep : 0);
            _flags.Add(flag);
            _next = place < game.Finish ? _next + 1 : -1;
        }
        for (int i = _flags.Count - 1; i >= 0; i--)
            if (_flags[i].X - eye < -edge)
                Remove(i);
            else
                _flags[i].Rect.Position = new(_flags[i].X - eye, Height);
    }

    float GetPlace(AirPlaneMiniGame game) => MathF.Min(_next * flagStep, game.Finish);

    void Remove(int index)
    {
        _flagsPool.RemoveObject(_flags[index]);
        _flags.RemoveAt(index);
    }
}
