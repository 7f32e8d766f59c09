using System.Diagnostics.CodeAnalysis;

namespace Corvane.Trade;

/// <summary>The animation in which a ship or plane comes home. It ends with the journey, or soon after the player has paid to end the journey early.</summary>
/// <param name="duration">The duration of the animation, in seconds.</param>
/// <param name="lastPart">The length of the animation's last part, in seconds. If the journey ends early, the animation skips to this part.</param>
sealed class ArrivalAnimation(float duration, float lastPart)
{
    /// <summary>The time in which the last part of the animation is played if the journey ends early, in seconds.</summary>
    const float HurryTime = 5;

    /// <summary>The animation, or null if it hasn't started.</summary>
    Tween? _motion;

    bool _isInScenario;

    public void Stop()
    {
        _motion?.Kill();
        _motion = null;
    }

    /// <summary>Starts the animation if it isn't running. If the journey ends before the animation would, skips a part of the animation.</summary>
    /// <param name="seconds">The remaining time of the journey, in seconds.</param>
    /// <param name="begin">Starts the animation.</param>
    [MemberNotNull(nameof(_motion))]
    public void Play(float seconds, Func<Tween> begin)
    {
        if (_motion is not { IsRunning: true })
            _motion = begin();
        // Ignores differences of less than a second, because each skip is visible.
        if (_motion.Elapsed < duration - seconds - 1)
            _motion.Elapsed = duration - seconds;
    }

    /// <summary>Prepares a scenario in which the vehicle leaves. If the vehicle is just coming home, it first arrives quickly.</summary>
    /// <param name="traveller">The ship or plane.</param>
    /// <returns>False if the scenario has ended in the meantime.</returns>
    public async Task<bool> ArriveForScenario(Component traveller)
    {
        _isInScenario = true;
        if (_motion is { IsRunning: true } motion)
        {
            // The animation is running, so it isn't started again.
            ArriveSoon(traveller, () => motion);
            await motion.Ended;
        }
        return _isInScenario && !traveller.IsDestroyed;
    }

    /// <summary>Must be called at the end of a scenario that uses <see cref="ArriveForScenario"/>.</summary>
    /// <returns>Whether the vehicle must now come home. False if <see cref="ArriveForScenario"/> wasn't called, or if the game restarts.</returns>
    public bool EndScenario()
    {
        bool wasInScenario = _isInScenario;
        _isInScenario = false;
        return wasInScenario && Profile.current != null;
    }

    /// <summary>Shortens the animation, so that the vehicle arrives within a few seconds.</summary>
    /// <param name="traveller">The ship or plane.</param>
    /// <param name="begin">Starts the animation.</param>
    public void ArriveSoon(Component traveller, Func<Tween> begin)
    {
        // The animation can end shortly before the journey does on the game's clock.
        if (_motion is { IsRunning: false })
            return;
        Play(lastPart, begin);
        var motion = _motion;
        // A second animation moves this one forward, faster than it runs by itself but never backwards.
        traveller.Animate(motion.Elapsed, duration, HurryTime, time => motion.Elapsed = MathF.Max(motion.Elapsed, time), Ease.Linear);
    }
}
