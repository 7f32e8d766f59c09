namespace Corvane.Games;

/// <summary>A booster, which helps for a limited time. If the plane picks it up again, the time starts from the beginning.</summary>
public class BoosterCellBehaviour(BoosterRunnerCellConfig data) : CellBehaviour(data)
{
    /// <summary>The time since the booster was last picked up, in seconds. Infinite before that, and always 0 while the booster is endless.</summary>
    float _boosterTimer = float.PositiveInfinity;

    public new BoosterRunnerCellConfig Data => data;

    /// <summary>Whether the booster lasts until the end of the race. Only cheats set this, just before they call <see cref="Collide"/>.</summary>
    public bool IsEndless { get; set; }

    /// <summary>How long the booster lasts after it was picked up, in seconds. Despite its name, it doesn't decrease.</summary>
    public float TimeLeft => data.BoosterDuration.value;

    public float Elapsed => _boosterTimer;

    /// <summary>Whether the booster isn't active: it wasn't picked up yet, or its time is over.</summary>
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

    public void OnUpdateBoost(float deltaTime) => _boosterTimer += IsEndless ? 0 : deltaTime;
}

/// <summary>A booster that multiplies the points of flags.</summary>
public sealed class MultiplierCellBehaviour(MultiplierBoosterConfig data) : BoosterCellBehaviour(data)
{
    public override void OnCollideBoost(AirPlaneMiniGame.RaceDataWrapper raceData, RunnerCellConfig cellConfig)
    {
        // The flag itself has already added its points once.
        if (cellConfig is GamePointsRunnerCellConfig points)
            raceData.score += points.AddedPoints * (data.MultiplyValue - 1);
    }
}
