namespace Corvane;

/// <summary>Lies on what comes into sight: a click that was meant for what was there before does nothing. Drags begin at once.</summary>
public sealed class ClickDelay : Component, IClickFilter
{
    /// <summary>Seconds in which the second click of two may still come.</summary>
    public const float SecondClickTime = Pointers.SecondClickTime;

    /// <summary>The same for a hand that is busy.</summary>
    const float BusyHandTime = .7f;

    /// <summary>The same for a press elsewhere than the last one, which is no second click. Nobody sees what has come any sooner.</summary>
    const float SeeingTime = .2f;

    double _seenSince = double.NegativeInfinity;

    /// <summary>Where the last press was when it came.</summary>
    Vector2 _pressedAt;

    /// <summary>It comes by itself, in the middle of something else. Whoever still presses hasn't seen it.</summary>
    public bool MeetsBusyHands { get; set; }

    bool IClickFilter.TakesClicks => App.Pointers.Now - _seenSince >= Delay;

    float Delay => MeetsBusyHands ? BusyHandTime : App.Pointers.IsSamePlace(App.Pointers.LastPress, _pressedAt) ? SecondClickTime : SeeingTime;

    /// <summary>Something new is there.</summary>
    public void Begin()
    {
        _seenSince = double.PositiveInfinity;
        _pressedAt = App.Pointers.LastPress;
        BeginWhenSeen().Forget();
    }

    void IClickFilter.OnIgnored()
    {
        if (MeetsBusyHands)
            _seenSince = Math.Max(_seenSince, App.Pointers.Now);
    }

    /// <summary>The first frame that shows it may take long.</summary>
    async Task BeginWhenSeen()
    {
        await Wait.NextFrame;
        _seenSince = App.Clock.Now;
    }
}
