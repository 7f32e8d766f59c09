namespace Corvane.Trade;

/// <summary>Shows a ship or plane on its journeys. The player sees how it leaves home, and how it comes back at the end of the journey.</summary>
/// <param name="update">Must call <see cref="Update"/>. Runs when the ship or plane must begin to come home, and at the end of the journey.</param>
/// <param name="departTime">The duration of <see cref="Depart"/>, in seconds.</param>
/// <param name="arriveTime">The duration of <see cref="Arrive"/>, in seconds.</param>
/// <param name="lastPart">The last part of the arrival, in seconds. If the player ends the journey early, only this part is shown.</param>
abstract class JourneyView(Action update, float departTime, float arriveTime, float lastPart)
{
    /// <summary>The time in which the last part of the arrival is played if the journey ends early, in seconds.</summary>
    const float HurryTime = 5;

    Place _place;
    Timer? _timer;
    Tween? _departure;

    /// <summary>The last arrival, or null if there was none since the last departure.</summary>
    Tween? _arrival;

    /// <summary>Whether a scenario has called <see cref="Leave"/> and hasn't ended yet.</summary>
    bool _isInScenario;

    /// <summary>Where the ship or plane was at the last update.</summary>
    enum Place
    {
        /// <summary>There was no update yet. The first one shows the state without an animation.</summary>
        Unknown,
        Home,

        /// <summary>On a journey. The player sees it leaving, and then not at all.</summary>
        Away,

        /// <summary>On the last part of a journey, which the player sees.</summary>
        Arriving,
    }

    /// <summary>Whether the ship or plane counts as being at home. The player may still see it arriving.</summary>
    public bool IsHome => _place == Place.Home;
    public bool IsAway => _place == Place.Away;

    /// <summary>The component whose object moves.</summary>
    protected abstract Component Traveller { get; }

    /// <summary>Shows the ship or plane where it is now. If that has changed since the last update, the player sees it moving.</summary>
    /// <param name="secondsLeft">The remaining time of the journey. Zero or negative if there is none.</param>
    public void Update(int secondsLeft)
    {
        var before = _place;
        _place = GetPlace(secondsLeft);
        switch (before, _place)
        {
            case (Place.Unknown, Place.Home):
                Moor();
                break;
            case (Place.Unknown, Place.Away):
                Traveller.Object.Active = false;
                break;
            case (Place.Home, Place.Away):
                StartDeparture();
                break;
            case (_, Place.Arriving):
                if (_arrival is not { IsRunning: true })
                    _arrival = Arrive();
                SkipTo(_arrival, secondsLeft);
                break;
            case (Place.Away or Place.Arriving, Place.Home):
                // If the player has ended the journey early, the arrival may not have started yet. If it is already over, it must not be repeated.
                _arrival ??= Arrive();
                Hurry(_arrival);
                break;
        }
        StopTimer();
        if (IsAway)
            _timer = Timer.SetTimeout(update, Duration.Seconds(secondsLeft - (int)arriveTime));
        else if (secondsLeft > 0)
            _timer = Timer.SetTimeout(Finish, Duration.Seconds(secondsLeft));
    }

    /// <summary>Ends the automatic updates until the next call of <see cref="Update"/>.</summary>
    public void StopTimer() => _timer?.Stop();

    /// <summary>Moves the ship or plane home immediately, even during a journey, such as to show skins. The next update continues the journey.</summary>
    public void ComeHome()
    {
        Stop();
        Traveller.Object.Active = true;
        _place = Place.Home;
        Moor();
    }

    /// <summary>Shows the ship or plane leaving in a scenario. If it is away or arriving, it comes home first. Does nothing if it is already leaving.</summary>
    public async Task Leave()
    {
        if (_departure is { IsRunning: true })
            return;
        _isInScenario = true;
        if (_arrival is { IsRunning: true } arrival)
        {
            Hurry(arrival);
            await arrival.Ended;
        }
        // The scenario may have ended in the meantime.
        if (!_isInScenario || Traveller.IsDestroyed)
            return;
        if (!Traveller.Object.Active)
            ComeHome();
        StartDeparture();
    }

    /// <summary>Brings the ship or plane back after a scenario that has called <see cref="Leave"/>. If it is really on a journey, it stays away.</summary>
    public void Return()
    {
        bool hasLeft = _isInScenario;
        _isInScenario = false;
        // There is no profile while the game restarts.
        if (!hasLeft || Profile.current == null)
            return;
        // The scenario has sent the ship or plane away, so the update must let it come home.
        _place = Place.Away;
        update();
    }

    /// <summary>Starts the animation in which the ship or plane leaves home and then disappears.</summary>
    protected abstract Tween Depart();

    /// <summary>Shows the ship or plane again, and starts the animation in which it comes home.</summary>
    protected abstract Tween Arrive();

    /// <summary>Puts the ship or plane at its place at home.</summary>
    protected abstract void Moor();

    /// <summary>Called at the end of a journey, unless the player has ended it early.</summary>
    protected virtual void OnFinish() { }

    /// <summary>Returns where the ship or plane must be now. This also depends on where it was at the last update.</summary>
    Place GetPlace(int secondsLeft)
    {
        // The ship or plane stays at home during a journey that is too short to be shown.
        bool isTooShort = IsHome && secondsLeft < departTime + arriveTime;
        if (secondsLeft <= 0 || isTooShort)
            return Place.Home;
        return secondsLeft > arriveTime ? Place.Away : Place.Arriving;
    }

    void Finish()
    {
        OnFinish();
        update();
    }

    void StartDeparture()
    {
        Stop();
        _departure = Depart();
    }

    void Stop()
    {
        StopTimer();
        _departure?.Kill();
        _arrival?.Kill();
        _arrival = null;
    }

    /// <summary>Skips to the last part of the arrival, and plays it faster. Has no effect if the arrival has already ended.</summary>
    void Hurry(Tween arrival)
    {
        SkipTo(arrival, lastPart);
        // A second animation moves this one forward, faster than it runs by itself but never backwards.
        Traveller.Animate(arrival.Elapsed, arriveTime, HurryTime, time => arrival.Elapsed = MathF.Max(arrival.Elapsed, time), Ease.Linear);
    }

    /// <summary>Skips a part of the arrival if more than this time is left. Ignores differences of less than a second, since each skip is visible.</summary>
    void SkipTo(Tween arrival, float secondsLeft)
    {
        if (arrival.Elapsed < arriveTime - secondsLeft - 1)
            arrival.Elapsed = arriveTime - secondsLeft;
    }
}
