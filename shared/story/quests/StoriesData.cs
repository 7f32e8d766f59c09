using System.Numerics;

namespace Corvane;

/// <summary>The town's story, chapter by chapter.</summary>
public class StoriesData : GameItemSingleton<StoriesData>
{
    /// <summary>The player level at which the journal opens.</summary>
    public int unlockLevel = 1;

    public StoryChapterData[] chapters = [];
}

public struct StoryChapterData
{
    /// <summary>Columns of the designers' sheets.</summary>
    public enum Columns
    {
        Level = 0,
        StoryPointsToComplete = 1,
        Chest = 2,
        ChestName = 3,
        FinishScenario = 4,
        FinishScenarioName = 5,
    }

    /// <summary>Points gathered since the beginning.</summary>
    [SheetColumn(Columns.StoryPointsToComplete)]
    public int storyPointsToComplete;

    public DropTable? reward;

    /// <summary>Played when the reward is taken.</summary>
    public ScenarioData? finishScenario;

    /// <summary>The quest with which the chapter begins. The chapter bears its name.</summary>
    public CityBuildingEntityQuestData? opening;

    /// <summary>What the chapter is about.</summary>
    public Icon? icon;

    /// <summary>The head of the lantern that burns when the chapter is told, in cells; 0 where none does.</summary>
    public Vector3 lantern;

    /// <summary>Counted from 1; 0 for a chapter of no story.</summary>
    [SheetColumn(Columns.Level, canWrite: false)]
    public readonly int ChapterLevel => Array.IndexOf(StoriesData.Instance!.chapters, this) + 1;

    [SheetColumn(Columns.Chest)]
    public ItemId ChestColumn
    {
        readonly get => reward;
        set => reward = GameData.As<DropTable>(value, throwOnNotFound: true);
    }

    [SheetColumn(Columns.ChestName, canWrite: false)]
    public readonly string? ChestNameColumn => reward?.NameColumn;

    [SheetColumn(Columns.FinishScenario)]
    public ItemId? FinishScenarioColumn
    {
        readonly get => finishScenario?.itemId;
        set => finishScenario = value is { } id ? GameData.As<ScenarioData>(id, throwOnNotFound: true) : null;
    }

    [SheetColumn(Columns.FinishScenarioName, canWrite: false)]
    public readonly string? FinishScenarioNameColumn => finishScenario?.assetName;
}
