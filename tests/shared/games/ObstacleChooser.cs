namespace Corvane.Tests;

/// <summary>Decides which obstacle a simulated player clears next on an expedition.</summary>
sealed class ObstacleChooser(SimulatedExpeditionMap map, ExpeditionGoals goals)
{
    /// <summary>The player takes a detour of one square to save this much energy.</summary>
    const float EnergyPerStep = 3;

    readonly ObstaclePathFinder _paths = new(map);

    /// <inheritdoc cref="ObstaclePathFinder.Reset"/>
    public void ForgetPaths() => _paths.Reset();

    /// <summary>Returns the nearest obstacle whose removal helps with a goal, or null if there is none. Goals that only ask to clear come last.</summary>
    public ExpeditionObject? Choose()
    {
        var walks = new ExpeditionWalks(map);
        var options = new List<(bool OnlyClears, ExpeditionObject Obstacle)>();
        foreach (var goal in goals.FindOpen())
            if (Choose(goal, walks) is { } obstacle)
                options.Add((goal is ENodeClearObstacle, obstacle));
        return options.OrderBy(option => option.OnlyClears).ThenBy(option => walks.GetDistance(option.Obstacle)).FirstOrDefault().Obstacle;
    }

    /// <summary>Returns the obstacle to clear next for a goal, or null if clearing doesn't help.</summary>
    ExpeditionObject? Choose(ExpeditionNode goal, ExpeditionWalks walks)
    {
        SceneIdRef[] targets = goal switch
        {
            ENodeClearObstacle clearing => clearing.obstacles,
            ENodeUncoverObject search => search.targets,
            ENodeNeedResources building => [building.sceneRef],
            _ => [],
        };
        var things = targets.Select(map.GetObject).Where(thing => !thing.IsOpen).ToArray();
        if (goal is ENodeClearObstacle)
        {
            var best = things.Where(thing => map.IsVisible(thing) && walks.GetDistance(thing) != ExpeditionWalks.Unreachable)
                .MinBy(thing => walks.GetDistance(thing) + thing.Energy / EnergyPerStep);
            if (best != null)
                return best;
        }
        // The player first has to get to the target.
        return things.Where(thing => !map.IsVisible(thing)).Select(_paths.FindFirstObstacle).FirstOrDefault(obstacle => obstacle != null);
    }
}
