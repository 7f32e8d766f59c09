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
        var items = ContentFiles.Read(out _).Items;
        items.AddRange([Experiment, EndedExperiment]);
        AddIfMissing<GlobalDatabase>(1003);
        // The tile puzzle has no content yet, but the map of all items asks for its rewards.
        AddIfMissing<BlastData>(1004);
        return items;

        void AddIfMissing<T>(int id) where T : GameItemBase, new()
        {
            if (!items.OfType<T>().Any())
                items.Add(new T { itemId = (ItemId)id });
        }
    }
}
