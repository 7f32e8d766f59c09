using Corvane.World;

namespace Corvane.Games;

// Shows what happens to the plane after a crash and at the finish. AirPlaneMiniGame.Result.cs sends the result of the race.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>How long the player sees a crash before the next screen opens, in seconds.</summary>
    const float afterCollideDelay = 1.1f;

    /// <summary>Prepares the race for continuing after a crash. All obstacles on the lanes disappear.</summary>
    /// <param name="redeemData">The price for continuing. If it includes a booster, that starts even if the player hasn't paid.</param>
    public void Redeem(FailRedeemData redeemData)
    {
        RaceData.boughtLives++;
        // The HUD doesn't show this booster, because Collected isn't called.
        if (redeemData.booster is BoosterRunnerCellConfig booster && _cellByData.TryGetValue(booster, out var behaviour))
            behaviour.Collide(RaceData);
        SpeedGain = 1;
        // The plane returns to its lane from the position to which the crash has thrown it.
        FlyToLane(_currentLineIndex);
        foreach (var line in _lines)
            line.RemoveBarriers();
    }

    /// <summary>Drops the plane into the river after a lost race.</summary>
    public Task PlaneFall()
    {
        Plane.Trail.Object.Active = false;
        return Plane.PlayAnimation(PlaneView.Fall);
    }

    /// <summary>Makes the plane fly a loop and land on the river after a won race. Removes all cells.</summary>
    public async Task PlaneLoop()
    {
        Plane.Trail.Leave();
        await Plane.PlayAnimation(PlaneView.Loop);
        if (Plane.IsDestroyed)
            return;
        foreach (var line in _lines)
            line.Clear();
        Course.Landscape.HideLanes();
        // The plane lands in the middle of the screen, a little below the middle lane.
        await Plane.Land(new(Course.ScrollPosition + RaceCourse.CameraLead, -60));
    }

    /// <summary>Pauses the race and shows the crash. Then calls <see cref="CrashShown"/>, because the next screen covers the crash.</summary>
    async Task Crash(CellView barrier)
    {
        RaceData.collisionsData.Push(new((int)(RaceProgress * 100), LevelFetcher.CurrentSector?.sectorConfigName ?? "", barrier.Data.prefab.guid));
        Pause();
        Crashed?.Invoke();
        ShowCrash(barrier.CoursePosition);
        await afterCollideDelay;
        if (!Plane.IsDestroyed)
            CrashShown?.Invoke();
    }

    void ShowCrash(Vector2 barrierPosition)
    {
        var middle = Vector2.Lerp(Plane.CoursePosition, barrierPosition, .5f);
        // Closer to the camera, so that the plane doesn't hide it.
        var position = Course.Object.ToWorld(Course.At(middle, RaceCourse.FlightHeight) - Course.Forward * 2);
        Puff.Dust(Sky, position, size: new(1.2f), count: 26, scale: 1.6f);
        foreach (var color in (Color[])[Color.White, Color.Hex(0xF3B13B), Color.Hex(0xE2523B)])
            Puff.Confetti(Sky, position, size: new(.5f), count: 7, color);
        Plane.Crash();
    }
}
