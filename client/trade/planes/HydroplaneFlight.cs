using Corvane.World;

namespace Corvane.Trade;

/// <summary>Moves the view of a hydroplane between its berth at the pier and the sky, where the player no longer sees it.</summary>
sealed class HydroplaneFlight(EntityBehaviour plane, LandData.Berth berth, Action update) : JourneyView(update, TakeOffTime, LandTime, lastPart: 12)
{
    /// <summary>The time from the pier until the plane is out of sight, and the time from there back to the pier, in seconds.</summary>
    public const float TakeOffTime = 14, LandTime = 18;

    /// <summary>The number of points that are left on the path home when the sound of the plane starts. Before that, the plane is too far away.</summary>
    const int PointsInSight = 2;

    /// <summary>The heights above the water along the path, in world units. The first value is for the point closest to the pier.</summary>
    static readonly float[] Heights = [0, 0, 1.4f, 4.5f, 9, 14];

    /// <summary>The settings for moving along a path. The front of the models is in the direction of -z.</summary>
    static readonly PathOptions Flying = new() { Kind = PathKind.CatmullRom, Forward = -Vector3.UnitZ, Upright = false };

    /// <summary>The position of the berth, in the world.</summary>
    public Vector3 Pier => FieldSpace.ToWorld(berth.at);

    protected override Component Traveller => plane.View!;

    protected override Tween Depart() =>
        Fly([Pier, .. Rise(berth.exit)], TakeOffTime, Flying, Ease.InQuad, () => plane.View.Alive()?.Object.Active = false);

    protected override Tween Arrive()
    {
        var landing = Flying with
        {
            Passed = point =>
            {
                if (point == berth.entry.Length - PointsInSight)
                    SoundConfig.C.hydroplaneComeBackEvent.PlayEntityInDefault(plane);
            },
        };
        plane.View!.Object.Active = true;
        // The path home begins with the farthest point, but the heights begin at the pier.
        var home = Rise([.. berth.entry.Reverse()]).Reverse();
        return Fly([.. home, Pier], LandTime, landing, Ease.OutSine, Moor);
    }

    /// <summary>Puts the plane at the pier, and turns it around for the next flight.</summary>
    protected override void Moor()
    {
        plane.View!.Object.Position = default;
        plane.View.Object.TurnTo(Quaternion.Identity, 2);
        plane.View.Model.PlayAnim("default");
    }

    /// <param name="arrived">Called at the end of the path, but not if the flight is interrupted.</param>
    Tween Fly(Vector3[] path, float seconds, PathOptions options, Ease ease, Action arrived)
    {
        var view = plane.View!;
        view.Model.PlayAnim("fly");
        return view.Object.FollowPath(path, seconds, options, ease).OnEnd(isComplete =>
        {
            if (isComplete)
                arrived();
        });
    }

    /// <summary>Converts a path from cells to positions in the world, with increasing height. The path begins at the pier.</summary>
    static IEnumerable<Vector3> Rise(Vector2[] path) =>
        path.Select((point, i) => FieldSpace.ToWorld(point) + new Vector3(0, Heights[Math.Min(i, Heights.Length - 1)], 0));
}
