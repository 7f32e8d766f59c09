namespace Corvane.Gui.Town;

/// <summary>A ribbon with a bow, and scissors beside it. When it is cut, its two halves fall down.</summary>
sealed class DistrictRibbon : UIComponent
{
    const float Height = 52, FallTime = .6f;

    /// <summary>The position of the cut, beside the bow, in UI units to the right of the ribbon's centre.</summary>
    const float CutX = 128;

    /// <summary>The height that the bow needs above the ribbon, and again below it, in UI units.</summary>
    const float BowHeight = 140;

    /// <summary>The position of the scissors at the start, relative to the ribbon's centre, and their distance from the cut at the end, in UI units.</summary>
    const float ScissorsX = 300, ScissorsY = -4, ScissorsGap = 24;

    readonly CanvasGroup _group = new() { TakesPointers = false };
    readonly Panel _left, _right;
    readonly Image _scissors = Icons.Image("scissors", 170);

    public DistrictRibbon(float width)
    {
        float half = width / 2;
        _left = CreateHalf(width, -half, CutX, 0);
        _right = CreateHalf(width, CutX, half, 1);
        With = [_group];
        Rect.Size = new(width, Height);
        Children = [_right, _left, _scissors];
    }

    public void Reset()
    {
        Show(0);
        _scissors.Rect.Position = new(ScissorsX, ScissorsY);
        _scissors.Object.Angles = new(0, 0, 282);
        _scissors.Object.Scale = Vector3.One;
    }

    /// <summary>Cuts the ribbon with the scissors, and lets both halves fall, with confetti over the whole screen. Completes a moment later.</summary>
    public async Task Cut(UIScreen screen)
    {
        await _scissors.Animate(ScissorsX, CutX + ScissorsGap, .25f, x => _scissors.Rect.Position = new(x, ScissorsY), Ease.OutQuad).InRealTime().Ended;
        SoundConfig.C.cutRibbonEvent.PlayOnceInUI();
        // Reduces the height of the picture, so that the open scissors look closed.
        await _scissors.Animate(1, .45f, .12f, open => _scissors.Object.Scale = new(1, open, 1), Ease.InQuad).InRealTime().Ended;
        SoundConfig.C.levelup.PlayOnceInUI();
        Confetti.Rain(screen, 50);
        _scissors.Object.ScaleTo(0, .3f, Ease.InBack).InRealTime();
        await this.Animate(0, 1, FallTime, Show, Ease.Linear).InRealTime().Ended;
        await Wait.RealSeconds(.8f);
    }

    /// <summary>Sets the state of the animation, from 0 (uncut) to 1 (fallen).</summary>
    void Show(float time)
    {
        float fall = time * time;
        _group.Alpha = 1 - MathF.Max(0, time - .6f) / .4f;
        (_left.Rect.Shift, _left.Object.Angles) = (new(-30 * time, -230 * fall), new(0, 0, -16 * time));
        (_right.Rect.Shift, _right.Object.Angles) = (new(30 * time, -230 * fall), new(0, 0, 22 * time));
    }

    /// <summary>Creates one half of the ribbon: the whole ribbon, behind a mask that shows only the part between two positions.</summary>
    /// <remarks>The half turns around its left end if <paramref name="hangsOn"/> is 0, and around its right end if it is 1.</remarks>
    static Panel CreateHalf(float width, float from, float to, float hangsOn) => new()
    {
        With = [new Mask()],
        Rect =
        {
            Anchor = Anchor.Center with { Pivot = new(hangsOn, .5f) },
            Position = new(float.Lerp(from, to, hangsOn), 0),
            Size = new(to - from, Height + 2 * BowHeight)
        },
        Children = [new BandShape(Tone.Berry).Drawn().Sized(width, Height).On(Anchor.Center, x: -(from + to) / 2)],
    };
}
