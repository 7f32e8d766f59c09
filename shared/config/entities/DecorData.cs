namespace Corvane;

/// <summary>A decoration of the farm.</summary>
[ItemStackType(StackType.FarmDecor, ResourceType.FarmDecor)]
public class DecorData : BuildingData, ISeasonPassAwardItem
{
    /// <summary>The text that describes every farm decoration in the season pass.</summary>
    static readonly Lkey SeasonPassDescription = new()
    {
        key = "UI.SeasonPass.FarmDecorDesc",
        placeholder = "Декор награда драгоценности ферма красивое",
    };

    public Lkey GetSeasonPassDescription() => SeasonPassDescription;
}
