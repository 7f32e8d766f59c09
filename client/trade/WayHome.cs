using System.Diagnostics.CodeAnalysis;

namespace Corvane.Trade;

/// <summary>The last stretch of a journey, which the player sees. It ends when the server says, or soon after somebody has paid for that.</summary>
/// <param name="duration">Seconds of the whole stretch.</param>
/// <param name="hurryFrom">Whoever is in a hurry has at most that many of them left.</param>
sealed class WayHome(float duration, float hurryFrom)
{
    /// <summary>Seconds for the rest when the journey is cut short.</summary>
    const float HurryTime = 5;

    /// <summary>Null until somebody is on the way.</summary>
    Tween? _motion;

    bool _isOnStage;

    public void Stop()
    {
        _motion?.Kill();
        _motion = null;
    }

    /// <param name="seconds">In which it ends.</param>
    /// <param name="begin">Sets out.</param>
    [MemberNotNull(nameof(_motion))]
    public void GoOn(float seconds, Func<Tween> begin)
    {
        if (_motion is not { IsRunning: true })
            _motion = begin();
        // Whole seconds: it doesn't jump for a part of one.
        if (_motion.Elapsed < duration - seconds - 1)
            _motion.Elapsed = duration - seconds;
    }

    /// <summary>A scene is about the traveller, who comes home first.</summary>
    /// <returns>False when it is over by then.</returns>
    public async Task<bool> ComeForScene(Component traveller)
    {
        _isOnStage = true;
        if (_motion is { IsRunning: true } way)
        {
            Hurry(traveller, () => way);
            await way.Ended;
        }
        return _isOnStage && !traveller.IsDestroyed;
    }

    /// <returns>False when there is nobody to come home: the scene was skipped before its turn, or the game ends.</returns>
    public bool EndScene()
    {
        bool wasOnStage = _isOnStage;
        _isOnStage = false;
        return wasOnStage && Profile.current != null;
    }

    /// <param name="traveller">Who comes.</param>
    /// <param name="begin">Sets out.</param>
    public void Hurry(Component traveller, Func<Tween> begin)
    {
        // Whoever came in time is often there a moment before the game's clock says so.
        if (_motion is { IsRunning: false })
            return;
        GoOn(hurryFrom, begin);
        var way = _motion;
        traveller.Animate(way.Elapsed, duration, HurryTime, time => way.Elapsed = MathF.Max(way.Elapsed, time), Ease.Linear);
    }
}
