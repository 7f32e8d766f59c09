namespace Source.Bot;

/// <summary>One player from the first day to the last, with what the charts said on the way.</summary>
sealed class BotRun
{
    static readonly Type[] Puzzles = [typeof(Blast_Bot), typeof(Promotions_Bot)];

    readonly SimulationTest _test;

    /// <summary>The day, and the value of each chart.</summary>
    readonly List<(double Day, float[] Values)> _rows = [];

    BotRun(SimulationTest test) => _test = test;

    public int Sessions => _test.sessionCount;

    public IReadOnlyDictionary<string, int> Refusals => _test.Refusals;

    /// <summary>Plays it, on the calling thread.</summary>
    public static BotRun Play(BotOptions options, int number)
    {
        using var world = Rules.BeginRun(options.Logs ? Path.Combine(options.Folder, $"run{number}.log") : null);
        var config = options.CreateConfig();
        SimulationTest? test = null;
        // The bot went to sleep yesterday: whoever plays on would have to wait for a farm from the future.
        test = config.Create(new SimulationTestProfile(GameTime.realtime - config.maxDuration - Duration.Days(1)), request => HasTimeFor(request, test!.sessionCount));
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

    /// <summary>What a chart said then.</summary>
    public float At(double day, int chart)
    {
        int after = _rows.FindIndex(row => row.Day > day);
        return after == 0 ? 0 : _rows[after < 0 ? ^1 : after - 1].Values[chart];
    }

    /// <inheritdoc cref="SimulationTest.Save"/>
    public string Save(string folder)
    {
        Profile.current = _test.profile;
        GiveRoom();
        return _test.Save(folder);
    }

    /// <summary>The bot needs no land, and lays one thing over the other. Whoever plays on needs to reach them all.</summary>
    internal static void GiveRoom()
    {
        Grass.Instance.RemoveGrass([.. Grass.Instance.entities.Keys]);
        var scene = GlobalConfigs.Instance.homeScene;
        foreach (var _ in scene.expansions)
            if (new FarmLayout(PlayerMap.Instance, scene).LayOutAgain())
                return;
    }

    /// <summary>
    /// There is always one more move in a puzzle, and who never waits for a harvest never sows what the workshops lack.
    /// So every other session is all for the farm.
    /// </summary>
    static bool HasTimeFor(ISimulationTestRequestBase request, int session) =>
        session % 2 == 0 || !Puzzles.Contains(request.GetType().DeclaringType);
}
