namespace Corvane.Games;

/// <summary>What happens when the plane touches a kind of cell. Each race has one instance for each kind, which all its cells share.</summary>
public class CellBehaviour(RunnerCellConfig data)
{
    public RunnerCellConfig Data => data;

    /// <summary>Creates the behaviour for a kind of cell. Obstacles and decoration have none of their own: the race itself reacts to obstacles.</summary>
    public static CellBehaviour Create(RunnerCellConfig data) => data switch
    {
        GamePointsRunnerCellConfig points => new GamePointsCellBehaviour(points),
        MultiplierBoosterConfig multiplier => new MultiplierCellBehaviour(multiplier),
        BoosterRunnerCellConfig booster => new BoosterCellBehaviour(booster),
        _ => new(data),
    };

    /// <summary>Applies the effect of this kind of cell, such as points or a booster. Never called for obstacles.</summary>
    /// <returns>True if the player has collected something.</returns>
    public virtual bool Collide(AirPlaneMiniGame.RaceDataWrapper raceData) => false;
}

/// <summary>Gives points when the plane collects a flag.</summary>
public sealed class GamePointsCellBehaviour(GamePointsRunnerCellConfig data) : CellBehaviour(data)
{
    public override bool Collide(AirPlaneMiniGame.RaceDataWrapper raceData)
    {
        raceData.score += data.AddedPoints;
        // Analytics also receive the points without those that boosters add to the score.
        raceData.coins += data.AddedPoints;
        return true;
    }
}
