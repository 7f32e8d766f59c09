namespace Corvane.Tests;

/// <summary>The game's content, together with records that only tests use.</summary>
static class TestContent
{
    /// <summary>A running experiment that includes every player.</summary>
    public static readonly ExperimentData Experiment = new()
    {
        itemId = (ItemId)1001,
        name = "testExperiment",
        groupNames = ["control", "blue", "red"],
        global = new() { Value = new() { enable = true, mode = ExperimentGlobalData.GroupingMode.AllPlayer } },
    };

    /// <summary>An experiment that has ended, so that its variants no longer apply.</summary>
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
