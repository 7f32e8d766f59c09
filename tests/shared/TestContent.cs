namespace Corvane.Tests;

/// <summary>The game's content, and what only tests need beside it.</summary>
static class TestContent
{
    /// <summary>Open to every player.</summary>
    public static readonly ExperimentData Experiment = new()
    {
        itemId = (ItemId)1001,
        name = "testExperiment",
        groupNames = ["control", "blue", "red"],
        global = new() { Value = new() { enable = true, mode = ExperimentGlobalData.GroupingMode.AllPlayer } },
    };

    /// <summary>Switched off: nobody may be in a group of it.</summary>
    public static readonly ExperimentData EndedExperiment = new()
    {
        itemId = (ItemId)1002,
        name = "endedExperiment",
        global = new() { Value = new() { enable = true, mode = ExperimentGlobalData.GroupingMode.AllPlayer, end = new(1) } },
    };

    public static List<GameItemBase> Read()
    {
        TestEvents.AddTo(ContentFiles.Set.Items.OfType<ScheduleData>().Single());
        return [.. ContentFiles.Set.Items, Experiment, EndedExperiment, .. TestEvents.All, .. TestTales.All];
    }
}
