/*
 * Sorts the finish times of the flying planes, so that the two ends of the array are the first and
 * the last landing.
 */
namespace Corvane.Services;

/// <summary>Reminds the player when the first and the last plane land.</summary>
[LocalizationPrefix("Misc.Hydroplanes")]
public sealed class HydroplaneNotificationProvider : NotificationProvider
{
    static readonly Lkey PlaneFinish = "One plane has landed. Ivy has thanked the clouds.";
    static readonly Lkey AllPlaneFinish = "All planes are home. The gulls have the sky to themselves.";

    public override IEnumerable<NotificationInfo> Notifications()
    {
        Timestamp[] landings = [.. (Hydroplanes.InstanceReadonly.planes ?? [])
            .Where(plane => plane is { IsFlying: true })
            .Select(plane => plane!.finishTime)
            .Order()];
        if (landings.Length == 0)
            yield break;
        // One plane, or several with the same finish time, gets only the final message: landings
        // at 5 and 5 give one reminder, 5 and 9 give two.
        if (landings[0] != landings[^1])
            yield return new(PlaneFinish, landings[0]);
        yield return new(AllPlaneFinish, landings[^1]);
    }
}
