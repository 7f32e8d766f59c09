using Corvane.World;

namespace Corvane.Streets;

// What the scooter does if there isn't enough time for the whole trip: it jumps into the air and disappears, waits, and appears again near the end of the path.
public sealed partial class VespaBehaviour
{
    /// <summary>Whether the scooter is jumping over other vehicles, so that the traffic rules don't apply.</summary>
    bool _isRushing;

    /// <summary>The wait while the scooter is invisible, or null.</summary>
    TimeAwaitable? _shortPathDelayAwaitable;

    /// <summary>Drives to the customer and back in a given time. If that isn't possible, leaves out the middle of at least one of both paths.</summary>
    /// <param name="time">The time for both paths together, in seconds.</param>
    /// <returns>False if the trip was ended early.</returns>
    public Task<bool> Deliver(Vector3[] to, Vector3[] back, float time)
    {
        float durationTo = GetMoveDuration(to), durationBack = GetMoveDuration(back);
        if (time >= durationTo + durationBack)
            return Deliver(to, durationTo, back, durationBack);
        return Deliver(new ShortPath(to, Speed, GetShare(durationTo, durationBack)), new ShortPath(back, Speed, GetShare(durationBack, durationTo)));

        // Each direction gets half of the time. If one of them needs less, the other one gets the rest.
        float GetShare(float needed, float neededByOther) => needed <= time / 2 ? needed : MathF.Max(time / 2, time - neededByOther);
    }

    public override void Update()
    {
        if (!_isRushing)
            base.Update();
    }

    protected override void OnDespawn()
    {
        base.OnDespawn();
        EndHiddenTime();
    }

    /// <summary>Drives along a path, and leaves out its middle if that is necessary. Throws if the trip is ended early.</summary>
    async Task MovePath(ShortPath path)
    {
        if (path.StartDuration > LookBackDuration && Random.Shared.Next(2) == 0)
            LookBack(path.StartDuration - LookBackDuration).Forget();
        await Drive(path.StartPath, path.StartDuration);
        bool isWholePath = path.EndPath.Length == 0;
        if (isWholePath)
            return;
        await Disappear(path.DisappearPath);
        await SkipMiddle(path);
        PlayAnim(AnimType.Drive);
        PlayRide();
        await Appear(path.AppearPath);
        await Drive(path.EndPath, path.EndDuration);
    }

    /// <summary>Jumps from the street into the air, faster and faster, and disappears there.</summary>
    Task Disappear(Vector3[] path) =>
        Rush(path, GetJumpHeight, Ease.InQuad, PlayFadeAnim(fadeOut: true, delay: ShortPath.RushDuration - FADE_DURATION));

    /// <summary>Appears in the air, slows down and lands on the street. This is the same jump backwards.</summary>
    Task Appear(Vector3[] path) => Rush(path, progress => GetJumpHeight(1 - progress), Ease.OutQuad, PlayFadeAnim(fadeOut: false));

    /// <summary>Returns the height at a progress from 0 to 1. The scooter rises steeply, so that it is soon above the other vehicles.</summary>
    static float GetJumpHeight(float progress) => .9f * Ease.OutQuint.At(progress);

    /// <summary>Flies along a path on the ground, over the other vehicles, in a cloud of dust.</summary>
    /// <param name="getHeight">Returns the height above the path at a progress from 0 to 1, in world units.</param>
    async Task Rush(Vector3[] path, Func<float, float> getHeight, Ease pace, Tween fade)
    {
        const int PointsForEachCloud = 4;
        Vector3[] flight = [.. path.Select((point, i) => point + new Vector3(0, getHeight(i / (path.Length - 1f)), 0))];
        _isRushing = true;
        using var end = new Finally(() => _isRushing = false);
        await Drive(flight, ShortPath.RushDuration, new(fade) { Pace = pace, OnWaypointCallback = RaiseDust });

        void RaiseDust(int point)
        {
            if (point % PointsForEachCloud == 0)
                Puff.Dust(Object.Parent!, path[point], new(.3f, .1f, .3f), 7);
        }
    }

    /// <summary>Waits while the scooter is invisible, and makes room for it at its new position.</summary>
    async Task SkipMiddle(ShortPath path)
    {
        // The position is cleared just before the scooter appears. Otherwise, more vehicles could arrive there in the meantime.
        float clearingTime = MathF.Min(FADE_DURATION / 2, path.Delay);
        await WaitHidden(path.Delay - clearingTime);
        // A single point doesn't tell the direction of the street. Then no vehicles are removed, and there is nothing to wait for.
        if (path.EndPath.Length == 1)
            return;
        GameSceneTraffic.Get(Scene)?.ClearPosition(this, path.EndPath[0], path.EndPath[1] - path.EndPath[0]);
        await WaitHidden(clearingTime);
    }

    /// <summary>Waits while the scooter is invisible, and longer if a scenario is running. If the trip is over, stops waiting and throws.</summary>
    async Task WaitHidden(float seconds)
    {
        _shortPathDelayAwaitable = seconds.GetAwaiter();
        await _shortPathDelayAwaitable;
        _shortPathDelayAwaitable = null;
        await WaitForScenario();
    }

    void EndHiddenTime() => _shortPathDelayAwaitable?.ForceComplete();
}
