namespace Source.Bot;

/// <summary>A simulated player from the first day to the last, with the values of all charts.</summary>
sealed class BotRun
{
    static readonly Type[] Puzzles = [typeof(Blast_Bot), typeof(Promotions_Bot)];

    readonly SimulationTest _test;

    /// <summary>The values of all charts after each session, with the day on which it ended.</summary>
    readonly List<(double Day, float[] Values)> _rows = [];

    BotRun(SimulationTest test) => _test = test;

    public int Sessions => _test.sessionCount;

    public IReadOnlyDictionary<string, int> Refusals => _test.Refusals;

    /// <summary>Simulates a player, on the calling thread.</summary>
    public static BotRun Play(BotOptions options, int number)
    {
        using var world = Rules.BeginRun(options.Logs ? Path.Combine(options.Folder, $"run{number}.log") : null);
        var config = options.CreateConfig();
        SimulationTest? test = null;
        // The simulation must end in the past, so that a developer can continue to play the saved farm.
        test = config.Create(
            new SimulationTestProfile(GameTime.realtime - config.maxDuration - Duration.Days(1)),
            request => HasTimeFor(request, test!.sessionCount));
        var run = new BotRun(test);
        Promotions_Bot.StartEvent(GameData.All<BlastEventData>().First());
        var charts = config.GetCharts();
        while (!run._test.Timeout)
        {
            run._test.NewSession();
            float[]? last = run._rows is [.., (_, var values)] ? values : null;
            run._rows.Add((run._test.ProfileDuration.ToTimeSpan.TotalDays, [.. charts.Select((chart, i) => chart.Chart(run._test, last?[i] ?? 0))]));
        }
        return run;
    }

    /// <summary>Returns the value of a chart on a day.</summary>
    public float At(double day, int chart)
    {
        int after = _rows.FindIndex(row => row.Day > day);
        return after == 0 ? 0 : _rows[after < 0 ? ^1 : after - 1].Values[chart];
    }

    /// <inheritdoc cref="SimulationTest.Save"/>
    public string Save(string folder)
    {
        Profile.current = _test.profile;
        ArrangeFarm();
        return _test.Save(folder);
    }

    /// <summary>Arranges the farm so that nothing overlaps. Removes all grass, and unlocks more land until everything fits.</summary>
    /// <remarks>The bot puts things on top of each other, but a developer who plays this farm must be able to reach all of them.</remarks>
    internal static void ArrangeFarm()
    {
        Grass.Instance.RemoveGrass([.. Grass.Instance.entities.Keys]);
        var scene = GlobalConfigs.Instance.homeScene;
        foreach (var _ in scene.expansions)
            if (new FarmLayout(PlayerMap.Instance, scene).Rearrange())
                return;
    }

    /// <summary>Whether the bot may send a request in a session. It plays puzzles only in every second session.</summary>
    /// <remarks>A puzzle always offers another move, so the bot would never wait for a harvest, and the workshops would lack ingredients.</remarks>
    static bool HasTimeFor(ISimulationTestRequestBase request, int session) =>
        session % 2 == 0 || !Puzzles.Contains(request.GetType().DeclaringType);
}
