namespace Corvane;

/// <summary>A decoration of the farm.</summary>
[ItemStackType(StackType.FarmDecor, ResourceType.FarmDecor)]
public class DecorData : BuildingData, ISeasonPassAwardItem
{
    /// <summary>One text serves all decorations.</summary>
    static readonly Lkey SeasonPassDescription = new()
    {
        key = "UI.SeasonPass.FarmDecorDesc",
        placeholder = "Декор награда драгоценности ферма красивое",
    };

    public Lkey GetSeasonPassDescription() => SeasonPassDescription;
}
