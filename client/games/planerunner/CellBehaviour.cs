namespace Corvane.Games;

/// <summary>What happens when the plane touches a kind of cell. All cells of that kind share one instance.</summary>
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

    /// <summary>Called when the plane has touched a cell of this kind.</summary>
    /// <returns>True if the player has collected something.</returns>
    public virtual bool Collide(AirPlaneMiniGame.RaceDataWrapper raceData) => false;
}

/// <summary>Gives points when the plane collects a flag. Boosters can add to the score afterwards, but not to the coins.</summary>
public sealed class GamePointsCellBehaviour(GamePointsRunnerCellConfig data) : CellBehaviour(data)
{
    public override bool Collide(AirPlaneMiniGame.RaceDataWrapper raceData)
    {
        raceData.score += data.AddedPoints;
        raceData.coins += data.AddedPoints;
        return true;
    }
}

/// <summary>A booster, which helps for a limited time. If the plane picks it up again, the time starts from the beginning.</summary>
public class BoosterCellBehaviour(BoosterRunnerCellConfig data) : CellBehaviour(data)
{
    float _boosterTimer;

    public new BoosterRunnerCellConfig Data => data;

    /// <summary>Whether the booster lasts until the end of the race. Only cheats set this.</summary>
    public bool IsEndless { get; set; }

    /// <summary>How long the booster lasts after it was picked up, in seconds. Despite its name, it doesn't decrease.</summary>
    public float TimeLeft => data.BoosterDuration.value;

    /// <summary>The time since the booster was last picked up, in seconds. Stays 0 if it is endless.</summary>
    public float Elapsed => IsEndless ? 0 : _boosterTimer;

    public bool Passed => Elapsed >= TimeLeft;

    public override bool Collide(AirPlaneMiniGame.RaceDataWrapper raceData)
    {
        _boosterTimer = 0;
        if (!raceData.boosters.Contains(this))
            raceData.boosters.Add(this);
        raceData.gettedBoosters++;
        return true;
    }

    /// <summary>Called when the plane has collected something while the booster is active.</summary>
    public virtual void OnCollideBoost(AirPlaneMiniGame.RaceDataWrapper raceData, RunnerCellConfig cellConfig) { }

    public void OnUpdateBoost(float deltaTime) => _boosterTimer += deltaTime;
}

/// <summary>A booster that multiplies the points of flags.</summary>
public sealed class MultiplierCellBehaviour(MultiplierBoosterConfig data) : BoosterCellBehaviour(data)
{
    public override void OnCollideBoost(AirPlaneMiniGame.RaceDataWrapper raceData, RunnerCellConfig cellConfig)
    {
        if (cellConfig is GamePointsRunnerCellConfig points)
            raceData.score += points.AddedPoints * (data.MultiplyValue - 1);
    }
}
