using Corvane.Kit;

namespace Corvane.Gui.Town;

/// <summary>A ribbon with a bow. When it is cut, its two halves fall down.</summary>
sealed class DistrictRibbon : UIComponent
{
    const float Height = 52, FallTime = .6f;

    /// <summary>The height that the bow needs above the ribbon, and again below it, in UI units.</summary>
    const float BowHeight = 140;

    readonly CanvasGroup _group = new() { TakesPointers = false };
    readonly Panel _left, _right;

    /// <param name="width">The width of the whole ribbon, in UI units.</param>
    /// <param name="cut">The position of the cut, in UI units to the right of the centre.</param>
    public DistrictRibbon(float width, float cut)
    {
        float half = width / 2;
        _left = CreateHalf(width, -half, cut, 0);
        _right = CreateHalf(width, cut, half, 1);
        With = [_group];
        Rect.Size = new(width, Height);
        Children = [_right, _left];
    }

    /// <summary>Shows the ribbon uncut again.</summary>
    public void Reset() => Show(0);

    public Task Fall() => this.Animate(0, 1, FallTime, Show, Ease.Linear).InRealTime().Ended;

    /// <summary>Sets the state of the animation, from 0 (uncut) to 1 (fallen).</summary>
    void Show(float time)
    {
        float fall = time * time;
        _group.Alpha = 1 - MathF.Max(0, time - .6f) / .4f;
        (_left.Rect.Shift, _left.Object.Angles) = (new(-30 * time, -230 * fall), new(0, 0, -16 * time));
        (_right.Rect.Shift, _right.Object.Angles) = (new(30 * time, -230 * fall), new(0, 0, 22 * time));
    }

    /// <summary>Creates one half of the ribbon: the whole ribbon, behind a mask that shows only this half.</summary>
    /// <param name="width">The width of the whole ribbon.</param>
    /// <param name="from">The left end of the half, relative to the centre of the ribbon.</param>
    /// <param name="to">The right end of the half, relative to the centre of the ribbon.</param>
    /// <param name="hangsOn">The end around which the half turns: 0 for its left end, 1 for its right end.</param>
    static Panel CreateHalf(float width, float from, float to, float hangsOn) => new()
    {
        With = [new Mask()],
        Rect =
        {
            Anchor = Anchor.Center with { Pivot = new(hangsOn, .5f) },
            Position = new(float.Lerp(from, to, hangsOn), 0),
            Size = new(to - from, Height + 2 * BowHeight)
        },
        Children =
        [
            new ShapeImage
            {
                Shape = new BandShape(Tone.Berry, Height),
                TakesPointers = false,
                Rect = { Size = new(width, Height), Position = new(-(from + to) / 2, 0) }
            }
        ],
    };
}
