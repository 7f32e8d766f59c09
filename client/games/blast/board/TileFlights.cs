using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>Shows tiles flying from the board into the crates of their goals.</summary>
sealed class TileFlights : UIComponent
{
    const float Time = .5f, Interval = .035f;

    /// <summary>How much tiles grow until the middle of their flight, and their scale at its end.</summary>
    const float Swell = .25f, LandingScale = .62f;

    /// <summary>How high tiles rise above the straight line to their crate, as a share of the line's length.</summary>
    const float Arc = .18f;

    readonly Stack<Image> _idle = [];

    /// <summary>The earliest time at which the next tile may start, on the clock of the program.</summary>
    double _nextTurn;
    int _flying;

    public TileFlights()
    {
        With = [new CanvasGroup { TakesPointers = false }];
        this.In(Anchor.Fill);
    }

    public bool IsFlying => _flying > 0;

    public Task WaitComplete() => Await.While(() => IsFlying && !IsDestroyed);

    /// <summary>Shows a tile flying to the crate of its goal.</summary>
    /// <param name="stack">What the crate counts when the tile arrives.</param>
    public async Task Fly(ItemStack stack, Sprite? sprite, BlastTileView from, IDropTarget target)
    {
        using var flying = new FakeStack(stack).Fly();
        target.PrepareFly(stack);
        // Tiles start one after another, so that each of them is visible.
        double now = App.Clock.Now;
        double takeOff = Math.Max(now, _nextTurn);
        _nextTurn = takeOff + Interval;
        float delay = (float)(takeOff - now);
        _flying++;
        var picture = _idle.TryPop(out var idle) ? idle : Object.AddChild(new Image { KeepsAspect = true, TakesPointers = false });
        try
        {
            var start = ToPosition(from.Icon.Rect.ScreenAt(.5f, .5f));
            picture.Show(sprite);
            picture.Rect.Size = from.Icon.Rect.Size;
            picture.Rect.Position = start;
            picture.Object.Scale = Vector3.One;
            picture.Object.Active = true;
            await picture.Animate(0, 1, Time, progress => Move(picture, start, target, progress), Ease.Linear).InRealTime().After(delay).Ended;
        }
        finally
        {
            _flying--;
            if (!IsDestroyed)
            {
                picture.Object.Active = false;
                _idle.Push(picture);
            }
        }
        // The tile must count as collected before the crate updates its number.
        flying.Dispose();
        if (!IsDestroyed)
            target.EndFly(stack);
    }

    void Move(Image picture, Vector2 start, IDropTarget target, float progress)
    {
        var end = ToPosition(target.GetFlyDestination());
        float along = Ease.InOutSine.At(progress), rise = MathF.Sin(progress * MathF.PI);
        picture.Rect.Position = Vector2.Lerp(start, end, along) + new Vector2(0, Arc * Vector2.Distance(start, end) * rise);
        picture.Object.Scale = new(float.Lerp(1, LandingScale, along) + Swell * rise);
    }

    Vector2 ToPosition(Vector2 point) => Rect.FromScreen(point, out var position) ? position : default;
}
