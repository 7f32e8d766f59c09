using System.Numerics;

namespace Corvane;

/// <summary>The chapters of the town's story.</summary>
public class StoriesData : GameItemSingleton<StoriesData>
{
    /// <summary>The player level that unlocks the story journal.</summary>
    public int unlockLevel = 1;

    public StoryChapterData[] chapters = [];
}

public struct StoryChapterData
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public enum Columns
    {
        Level = 0,
        StoryPointsToComplete = 1,
        Chest = 2,
        ChestName = 3,
        FinishScenario = 4,
        FinishScenarioName = 5,
    }

    /// <summary>The number of story points that completes the chapter, counted from the beginning of the story.</summary>
    [SheetColumn(Columns.StoryPointsToComplete)]
    public int storyPointsToComplete;

    public DropTable? reward;

    /// <summary>The scenario that is played at the end of the chapter, before the player receives the reward.</summary>
    public ScenarioData? finishScenario;

    /// <summary>The quest with which the chapter begins. The chapter has the same title.</summary>
    public CityBuildingEntityQuestData? opening;

    /// <summary>A picture of the chapter's topic.</summary>
    public Icon? icon;

    /// <summary>The position of the lantern light that appears when the chapter is completed, in farm cells. Zero if the chapter has none.</summary>
    public Vector3 lantern;

    /// <summary>The number of the chapter, starting with 1, or 0 if the chapter isn't part of the story.</summary>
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
