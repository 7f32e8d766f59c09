/*
 * Describes a decoration by its rarity and its levels, each with a required player level and an
 * optional model. Validation reports a decoration that is placed on several lots or has no uiView.
 */
namespace Corvane;

/// <summary>A decoration in the town that the player gets from the architecture bureau's chests.</summary>
public class CitySurpriseDecorSlotData : CitySlotData
{
    public enum Rarity
    {
        Common = 0,
        Rare = 1,
        Unique = 2,
        Gorgeous = 3,
    }

    [NamedAfterRecord]
    public AssetReferenceGameObject uiView = new();

    public Rarity rarity;
    public CitySurpriseDecorSlotLevelData[] levels = [];

    public override Type InstanceType => typeof(CitySurpriseDecorInstanceData);

    /// <summary>
    /// The argument is an index, so 0 gives the requirement of level 1. Null past the last level.
    /// </summary>
    public override Requirement? GetRequirement(int level) => levels.At(level)?.GetRequirement();

    public override IEnumerable<AssetReferenceGameObject> GetPossibleEditorPreviews() =>
        base.GetPossibleEditorPreviews().Concat(levels.Select(level => level.levelView).Where(view => !view.IsNull()));

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        var lots = CityData.Instance.GetSlots(this).ToList();
        // The error says that the decoration is on several lots and lists their scene ids.
        if (lots.Count > 1)
            result.LogError(
                "Декор-сюрприз добавлен на несколько слотов в городе: " + string.Concat(lots.Select(lot => $"{(int)lot.sceneId}, ")),
                Validation.Flags.Default);
        if (uiView.IsNull())
            result.NoAsset(nameof(uiView));
    }
}
