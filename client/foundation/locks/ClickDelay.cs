namespace Corvane;

/// <summary>Ignores clicks on an object that has just appeared, since the player may have meant the previous content. Drags work immediately.</summary>
public sealed class ClickDelay : Component, IClickFilter
{
    double _seenSince = double.NegativeInfinity;

    /// <summary>The position of the last press before the object appeared.</summary>
    Vector2 _pressedAt;

    /// <summary>Whether a click during the delay restarts it. Set this for objects that appear unexpectedly while the player is clicking.</summary>
    public bool ExtendsWithClicks { get; set; }

    bool IClickFilter.TakesClicks => App.Pointers.Now - _seenSince >= Delay;

    float Delay =>
        ExtendsWithClicks ? ClickTimes.WhileClicking : App.Pointers.AreNear(App.Pointers.LastPress, _pressedAt) ? ClickTimes.Second : ClickTimes.Notice;

    /// <summary>Starts the delay. Must be called when the object or new content appears.</summary>
    public void Begin()
    {
        _seenSince = double.PositiveInfinity;
        _pressedAt = App.Pointers.LastPress;
        BeginWhenSeen().Forget();
    }

    void IClickFilter.OnIgnored()
    {
        if (ExtendsWithClicks)
            _seenSince = Math.Max(_seenSince, App.Pointers.Now);
    }

    /// <summary>Starts the delay in the next frame, because the first frame with the object can take longer than the delay.</summary>
    async Task BeginWhenSeen()
    {
        await Wait.NextFrame;
        _seenSince = App.Clock.Now;
    }
}
