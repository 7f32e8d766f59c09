using Corvane.World;

namespace Corvane.Games;

// What happens after a crash and at the finish.
public sealed partial class AirPlaneMiniGame
{
    /// <summary>The height on the course at which the plane lands after the race, in UI units. 0 is the middle lane.</summary>
    const float Landing = -60;

    /// <summary>How long the player sees a crash before the next screen opens, in seconds.</summary>
    const float afterCollideDelay = 1.1f;

    /// <summary>Prepares the race for continuing after a crash. All obstacles on the lanes disappear.</summary>
    public void Redeem(FailRedeemData redeemData)
    {
        RaceData.boughtLives++;
        // The price can include a booster. It starts as if the plane had flown into it.
        if (redeemData.booster is BoosterRunnerCellConfig booster && _cellByData.TryGetValue(booster, out var behaviour))
            behaviour.Collide(RaceData);
        SpeedGain = 1;
        // The plane returns to its lane from the position to which the crash has thrown it.
        _laneChange = new(Plane.CoursePosition.Y);
        foreach (var line in _lines)
            line.RemoveBarriers();
    }

    /// <summary>Drops the plane into the river after a lost race.</summary>
    public Task PlaneFall()
    {
        Plane.Trail.Object.Active = false;
        return Plane.PlayAnimation("Fall");
    }

    /// <summary>Makes the plane fly a loop and land on the river after a won race. Removes all cells.</summary>
    public async Task PlaneLoop()
    {
        Plane.Trail.Leave();
        await Plane.PlayAnimation("Dead_loop");
        if (Plane.IsDestroyed)
            return;
        foreach (var line in _lines)
            line.Clear();
        Course.HideLanes();
        await Plane.Land(new(Course.ScrollPosition + RaceCourse.Ahead, Landing));
    }

    /// <summary>Sends the result of the race to the server.</summary>
    /// <returns>
    /// The response. It is empty if the race doesn't count, or if a lost race couldn't be sent. Null if a won race couldn't be sent: <see cref="WonRace"/>
    /// then tries again later.
    /// </returns>
    public async Task<Promotions.CompleteMinigameResponse?> CompleteMinigame(RaceResult result)
    {
        bool isWon = result == RaceResult.Win;
        if (!_behaviour.CanCount)
            return new();
        // A won race can have a higher index than the event's current level, because tracks whose requirements the player doesn't meet are skipped.
        int raceIndex = isWon ? LevelFetcher.CurrentLevelIndex : _behaviour.Progress!.CurrentLevelIndex;
        try
        {
            var response = isWon
                ? await WonRace.Count(_behaviour, this)
                : await new Promotions.CompleteMinigame { data = _behaviour.Data, result = Promotions.CompleteMinigame.Result.Failed, score = RaceData.score };
            CreateEndGameAnalyticEvent(response.CurrentScore, result, raceIndex);
            return response;
        }
        catch (Exception failure)
        {
            Log.Warning($"The result of the race ({result}) can't be sent: {failure.Message}");
            return isWon ? null : new();
        }
    }

    /// <summary>Pauses the race, shows the crash and then calls <see cref="Failed"/>.</summary>
    async Task Crash(CellView barrier)
    {
        RaceData.collisionsData.Push(new((int)(RaceProgress * 100), LevelFetcher.CurrentSector?.sectorConfigName ?? "", barrier.Data.prefab.guid));
        Pause();
        ShowCrash(barrier.CoursePosition);
        // The next screen covers the crash, so the player sees it for a moment.
        await afterCollideDelay;
        if (!Plane.IsDestroyed)
            Failed?.Invoke();
    }

    /// <summary>Shows a cloud of dust and flying pieces between the plane and the obstacle.</summary>
    void ShowCrash(Vector2 barrier)
    {
        var position = Course.Object.ToWorld(Course.At(Vector2.Lerp(Plane.CoursePosition, barrier, .5f), RaceCourse.Air) - Course.Forward * 2);
        Puff.Dust(Sky, position, new(1.2f), 26, scale: 1.6f);
        foreach (var color in (Color[])[Color.White, Color.Hex(0xF3B13B), Color.Hex(0xE2523B)])
            Puff.Confetti(Sky, position, new(.5f), 7, color);
        Plane.Crash();
    }
}
