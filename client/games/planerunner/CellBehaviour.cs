namespace Corvane.Games;

/// <summary>What a kind of cell does to the plane. There is one for each record; it serves all cells of that kind.</summary>
public class CellBehaviour(RunnerCellConfig data)
{
    public RunnerCellConfig Data => data;

    public static CellBehaviour Create(RunnerCellConfig data) => data switch
    {
        GamePointsRunnerCellConfig points => new GamePointsCellBehaviour(points),
        MultiplierBoosterConfig multiplier => new MultiplierCellBehaviour(multiplier),
        BoosterRunnerCellConfig booster => new BoosterCellBehaviour(booster),
        _ => new(data),
    };

    /// <summary>The plane has met it.</summary>
    /// <returns>Whether the player has got something.</returns>
    public virtual bool Collide(AirPlaneMiniGame.RaceDataWrapper raceData) => false;
}

/// <summary>Points to collect.</summary>
public sealed class GamePointsCellBehaviour(GamePointsRunnerCellConfig data) : CellBehaviour(data)
{
    public override bool Collide(AirPlaneMiniGame.RaceDataWrapper raceData)
    {
        raceData.score += data.AddedPoints;
        raceData.coins += data.AddedPoints;
        return true;
    }
}

/// <summary>Helps for a while. Whoever picks it up again gets its whole time anew.</summary>
public class BoosterCellBehaviour(BoosterRunnerCellConfig data) : CellBehaviour(data)
{
    /// <summary>Seconds since it was picked up; none before that. What was begun far below 0 never ends.</summary>
    float? _boosterTimer;

    public new BoosterRunnerCellConfig Data => data;

    public float TimeLeft => data.BoosterDuration.value;

    public float Elapsed => _boosterTimer ?? 0;

    public bool Passed => _boosterTimer >= TimeLeft;

    public override bool Collide(AirPlaneMiniGame.RaceDataWrapper raceData)
    {
        if (_boosterTimer is null or > 0)
            _boosterTimer = 0;
        if (!raceData.boosters.Contains(this))
            raceData.boosters.Add(this);
        raceData.gettedBoosters++;
        return true;
    }

    /// <summary>For developers.</summary>
    /// <param name="raceData">The race that gets it.</param>
    /// <param name="startTime">Seconds that count as over.</param>
    public void Collide(AirPlaneMiniGame.RaceDataWrapper raceData, float startTime)
    {
        _boosterTimer = startTime;
        Collide(raceData);
    }

    /// <summary>The plane has got something else while this runs.</summary>
    public virtual void OnCollideBoost(AirPlaneMiniGame.RaceDataWrapper raceData, RunnerCellConfig cellConfig)
    {
    }

    public void OnUpdateBoost(float deltaTime) => _boosterTimer += deltaTime;
}

/// <summary>Points count several times.</summary>
public sealed class MultiplierCellBehaviour(MultiplierBoosterConfig data) : BoosterCellBehaviour(data)
{
    public override void OnCollideBoost(AirPlaneMiniGame.RaceDataWrapper raceData, RunnerCellConfig cellConfig)
    {
        if (cellConfig is GamePointsRunnerCellConfig points)
            raceData.score += points.AddedPoints * (data.MultiplyValue - 1);
    }
}
