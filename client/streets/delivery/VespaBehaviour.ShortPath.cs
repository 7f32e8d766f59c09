using Corvane.World;

namespace Corvane.Streets;

// Drives along a path without its middle: the scooter jumps into the air and disappears, waits, and appears again near the end.
public sealed partial class VespaBehaviour
{
    /// <summary>Whether the scooter is jumping over other vehicles, so that the traffic rules don't apply.</summary>
    bool _isRushing;

    /// <summary>The time for which the scooter is invisible, or null. Ended early if the trip is.</summary>
    TimeAwaitable? _shortPathDelayAwaitable;

    /// <summary>Follows the traffic rules, except during <see cref="Rush"/>, when the scooter jumps over the other vehicles.</summary>
    public override void Update()
    {
        if (!_isRushing)
            base.Update();
    }

    protected override void OnDespawn()
    {
        base.OnDespawn();
        _shortPathDelayAwaitable?.ForceComplete();
    }

    async Task<bool> MovePath(ShortPath path)
    {
        if (path.StartDuration > LookBackDuration && Random.Shared.Next(2) == 0)
            LookBack(path.StartDuration - LookBackDuration).Forget();
        bool hasArrived = await MovePath(path.StartPath, path.StartDuration);
        if (!hasArrived || path.EndPath.Length == 0)
            return hasArrived;
        bool isHidden = await Rush(path.DisappearPath, isOff: true);
        if (!isHidden)
            return false;
        bool canAppear = await SkipMiddle(path);
        if (!canAppear)
            return false;
        PlayAnim(AnimType.Drive);
        PlayRide();
        bool hasAppeared = await Rush(path.AppearPath, isOff: false);
        return hasAppeared && await MovePath(path.EndPath, path.EndDuration);
    }

    /// <summary>Waits while the scooter is invisible, and makes room for it at its new position.</summary>
    /// <returns>False if the trip has ended.</returns>
    async Task<bool> SkipMiddle(ShortPath path)
    {
        // The vehicles there are removed just before the scooter appears. Otherwise, others could arrive in the meantime.
        float last = MathF.Min(FADE_DURATION / 2, path.Delay);
        await WaitHidden(path.Delay - last);
        bool canGoOn = await CanGoOn();
        if (canGoOn && path.EndPath.Length > 1)
        {
            GameSceneTraffic.Get(Scene)?.ClearPosition(this, path.EndPath[0], path.EndPath[1] - path.EndPath[0]);
            await WaitHidden(last);
        }
        return await CanGoOn();
    }

    /// <summary>Makes the scooter disappear or appear with a jump over the other vehicles, in a cloud of dust. The path is on the ground.</summary>
    async Task<bool> Rush(Vector3[] path, bool isOff)
    {
        const int PointsForEachCloud = 4;
        const float Height = .9f;
        var leap = new Vector3[path.Length];
        for (int i = 0; i < path.Length; i++)
        {
            // The jump leads from the street up to the point where the scooter is invisible, or back from there.
            int pointsFromStreet = isOff ? i : path.Length - 1 - i;
            leap[i] = path[i] + new Vector3(0, Height * Ease.OutQuint.At(pointsFromStreet / (path.Length - 1f)), 0);
        }
        _isRushing = true;
        using var end = new Finally(() => _isRushing = false);
        var fade = PlayFadeAnim(fadeOut: isOff, delay: isOff ? ShortPath.RushDuration - FADE_DURATION : 0);
        return await MovePath(leap, ShortPath.RushDuration, new(fade) { Pace = isOff ? Ease.InQuad : Ease.OutQuad, OnWaypointCallback = RaiseDust });

        void RaiseDust(int point)
        {
            if (point % PointsForEachCloud == 0)
                Puff.Dust(Object.Parent!, path[point], new(.3f, .1f, .3f), 7);
        }
    }

    async Task WaitHidden(float seconds)
    {
        _shortPathDelayAwaitable = seconds.GetAwaiter();
        await _shortPathDelayAwaitable;
        _shortPathDelayAwaitable = null;
    }
}
