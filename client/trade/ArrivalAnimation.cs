namespace Corvane.Trade;

/// <summary>The animation in which a ship or plane comes home. It ends with the journey, or soon after the player has paid to end the journey early.</summary>
/// <remarks>
/// <para>The order for a journey: <see cref="Stop"/> when the ship or plane leaves, <see cref="Play"/> shortly before the end of the journey, and
/// <see cref="ArriveSoon"/> when the journey has ended. After a payment, there may have been no call of <see cref="Play"/>.</para>
/// <para>The order for a scenario in which it leaves: <see cref="ArriveForScenario"/>, <see cref="Stop"/>, then <see cref="EndScenario"/>.</para>
/// </remarks>
/// <param name="traveller">The ship or plane.</param>
/// <param name="begin">Shows the ship or plane on its way home, and starts the animation.</param>
/// <param name="duration">The duration of the animation, in seconds.</param>
/// <param name="lastPart">The length of the animation's last part, in seconds. If the journey ends early, the animation skips to this part.</param>
sealed class ArrivalAnimation(Component traveller, Func<Tween> begin, float duration, float lastPart)
{
    /// <summary>The time in which the last part of the animation is played if the journey ends early, in seconds.</summary>
    const float HurryTime = 5;

    /// <summary>The last animation, or null if there was none since the ship or plane left.</summary>
    Tween? _motion;

    /// <summary>Whether a scenario has called <see cref="ArriveForScenario"/> and hasn't ended yet.</summary>
    bool _isInScenario;

    public void Stop()
    {
        _motion?.Kill();
        _motion = null;
    }

    /// <summary>Starts the animation if it isn't running. If the journey ends before the animation would, skips a part of the animation.</summary>
    /// <param name="seconds">The remaining time of the journey, in seconds.</param>
    public void Play(float seconds)
    {
        if (_motion is not { IsRunning: true })
            _motion = begin();
        SkipTo(_motion, seconds);
    }

    /// <summary>Starts the animation if necessary, and shortens it, so that the ship or plane arrives within a few seconds.</summary>
    public void ArriveSoon()
    {
        // The animation can end shortly before the journey does on the game's clock.
        if (_motion is { IsRunning: false })
            return;
        _motion ??= begin();
        Hurry(_motion);
    }

    /// <summary>Prepares a scenario in which the ship or plane leaves. If it is just coming home, it first arrives quickly.</summary>
    /// <returns>False if the scenario has ended in the meantime.</returns>
    public async Task<bool> ArriveForScenario()
    {
        _isInScenario = true;
        if (_motion is { IsRunning: true } motion)
        {
            Hurry(motion);
            await motion.Ended;
        }
        return _isInScenario && !traveller.IsDestroyed;
    }

    /// <summary>Must be called at the end of a scenario that uses <see cref="ArriveForScenario"/>.</summary>
    /// <returns>Whether the ship or plane must now come home. False if it hasn't left in a scenario, or if the game restarts.</returns>
    public bool EndScenario()
    {
        bool wasInScenario = _isInScenario;
        _isInScenario = false;
        return wasInScenario && Profile.current != null;
    }

    /// <summary>Skips to the last part of the animation, and plays it faster.</summary>
    void Hurry(Tween motion)
    {
        SkipTo(motion, lastPart);
        // A second animation moves this one forward, faster than it runs by itself but never backwards. It has no effect after Stop has killed this one.
        traveller.Animate(motion.Elapsed, duration, HurryTime, time => motion.Elapsed = MathF.Max(motion.Elapsed, time), Ease.Linear);
    }

    /// <summary>Skips a part of the animation if more than this time is left. Ignores differences of less than a second, since each skip is visible.</summary>
    void SkipTo(Tween motion, float secondsLeft)
    {
        if (motion.Elapsed < duration - secondsLeft - 1)
            motion.Elapsed = duration - secondsLeft;
    }
}
