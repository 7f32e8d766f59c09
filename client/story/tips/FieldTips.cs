using Corvane.Farm;

namespace Corvane.Story;

/// <summary>The base class for tips that appear when all fields are in the same state.</summary>
/// <param name="texts">The texts of the tip. Each time the player has read the tip, it uses the next one, and in the end always the last one.</param>
/// <param name="concerns">Returns whether a field is in the state that the tip is about.</param>
public abstract class FieldTip(TipData data, Lkey[] texts, Func<RecipeHost, bool> concerns) : Tip(data)
{
    public override bool CanShow => Fields.Count > 0 && Fields.All(bed => bed is ProductionEntityBehaviour { Recipes: { } crop } && concerns(crop));

    static IReadOnlyList<PlayerEntityBehaviour> Fields => GameScenePlayerMap.Get()?.GetEntities(GlobalConfigs.Instance.entities.field.itemId) ?? [];

    public override Task Show()
    {
        int timesRead = Tutorial.InstanceReadonly.GetFinishedCount(Data.id);
        var text = texts[Math.Min(timesRead, texts.Length - 1)];
        return ShowCharacter(text, Fields[0].Object, Pivot.middleTop);
    }
}

/// <summary>Suggests sowing when all fields are empty.</summary>
public sealed class TipSowField(TipData data) : FieldTip(data, TipTexts.SowField, crop => crop.IsEmpty);

/// <summary>Suggests harvesting when all fields are ripe.</summary>
public sealed class TipCollectField(TipData data) : FieldTip(data, TipTexts.CollectField, crop => crop.Finished);

/// <summary>Suggests cutting the wild grass when so much has grown that no more can grow.</summary>
public sealed class TipCollectGrass(TipData data) : Tip(data)
{
    const int MinLevel = 6;

    public override bool CanShow => Inventory.InstanceReadonly.level >= MinLevel && !GameSceneGrass.CanHaveMore && FindTuft() != null;

    public override Task Show() => ShowCharacter(TipTexts.CollectGrass, FindTuft()!.Object, Pivot.bottomLeft - new Vector2(0, .5f));

    static GrassEntityBehaviour? FindTuft() => GameSceneGrass.Get()?.Entities.FirstOrDefault();
}
