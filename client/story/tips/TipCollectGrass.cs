using Corvane.Farm;

namespace Corvane.Story;

/// <summary>Suggests cutting the wild grass when so much has grown that no more can grow.</summary>
public sealed class TipCollectGrass(TipData data) : Tip(data)
{
    const int MinLevel = 6;

    public override bool CanShow => Inventory.InstanceReadonly.level >= MinLevel && !GameSceneGrass.CanHaveMore && FindTuft() != null;

    public override Task Show() => ShowCharacter(TipTexts.CollectGrass, FindTuft()!.Object, Pivot.bottomLeft - new Vector2(0, .5f));

    static GrassEntityBehaviour? FindTuft() => GameSceneGrass.Get()?.Entities.FirstOrDefault();
}
