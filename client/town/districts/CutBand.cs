using Corvane.Kit;

namespace Corvane.Gui.Town;

/// <summary>A band with a bow, in two halves that fall when it is cut.</summary>
sealed class CutBand : UIComponent
{
    const float Height = 52, FallTime = .6f;

    /// <summary>Of the bow, above and below the band.</summary>
    const float Room = 140;

    readonly CanvasGroup _group = new() { TakesPointers = false };
    readonly Panel _left, _right;

    /// <param name="width">Of both halves together.</param>
    /// <param name="cut">Where they part, from the middle.</param>
    public CutBand(float width, float cut)
    {
        float half = width / 2;
        _left = CreateHalf(width, -half, cut, 0);
        _right = CreateHalf(width, cut, half, 1);
        With = [_group];
        Rect.Size = new(width, Height);
        Children = [_right, _left];
    }

    /// <summary>It hangs as if nobody had ever cut it.</summary>
    public void Mend() => Show(0);

    public Task Fall() => this.Animate(0, 1, FallTime, Show, Ease.Linear).InRealTime().Ended;

    /// <summary>Their cut ends come down first.</summary>
    void Show(float time)
    {
        float fall = time * time;
        _group.Alpha = 1 - MathF.Max(0, time - .6f) / .4f;
        (_left.Rect.Shift, _left.Object.Angles) = (new(-30 * time, -230 * fall), new(0, 0, -16 * time));
        (_right.Rect.Shift, _right.Object.Angles) = (new(30 * time, -230 * fall), new(0, 0, 22 * time));
    }

    /// <summary>All of the band, seen through a window.</summary>
    /// <param name="width">Of the band.</param>
    /// <param name="from">Where the half begins, from the middle.</param>
    /// <param name="to">Where it ends.</param>
    /// <param name="hangsOn">Its outer end: 0 for the left one, 1 for the right one.</param>
    static Panel CreateHalf(float width, float from, float to, float hangsOn) => new()
    {
        With = [new Mask()],
        Rect = { Anchor = Anchor.Center with { Pivot = new(hangsOn, .5f) }, Position = new(float.Lerp(from, to, hangsOn), 0), Size = new(to - from, Height + 2 * Room) },
        Children = [new ShapeImage { Shape = new BandShape(Tone.Berry, Height), TakesPointers = false, Rect = { Size = new(width, Height), Position = new(-(from + to) / 2, 0) } }],
    };
}
