using Corvane.Farm;
using Corvane.Gui.Farm;

namespace Corvane.Story;

/// <summary>Suggests buying a building that the player can afford but doesn't have.</summary>
public class TipBuildBuilding(TipData data, BuildingData building, LString text) : Tip(data)
{
    public override bool CanShow => Inventory.InstanceReadonly.level >= building.Level && GameScenePlayerMap.Get()?.GetEntity(building.itemId) == null
        && Inventory.InstanceReadonly.Enough(building.GetPerInstanceData(-1).shopCost) && ShopData.Instance.IsOnSale(building);

    public override Task Show() => ShowAtCrossroad(text);
}

/// <inheritdoc/>
public sealed class TipBuildAppleTree(TipData data) : TipBuildBuilding(data, GlobalConfigs.Instance.entities.appleTree, TipTexts.BuildAppleTree)
{
    public override bool CanShow => Tutorial.InstanceReadonly.IsFinished(TutorialId.PopulationAndField) && base.CanShow;
}

/// <summary>Suggests planting a new apple tree after the player has cut one down.</summary>
public sealed class TipRebuildAppleTree : Tip
{
    readonly Action _unsubscribe;

    /// <summary>Whether the player has cut down an apple tree and hasn't bought another one since.</summary>
    bool _isGone;

    public TipRebuildAppleTree(TipData data) : base(data) =>
        _unsubscribe = EventManager.Instance.AddHandler<ChopTreeTool.Chop>(OnChop) + EventManager.Instance.AddHandler<ShopScreen.Spawn>(OnSpawn);

    public override bool CanShow => _isGone;

    public override Task Show() => ShowAtCrossroad(TipTexts.RebuildAppleTree);

    public override void Dispose() => _unsubscribe();

    static bool IsAppleTree(PlayerEntityBehaviour entity) => entity.Data.Equals(GlobalConfigs.Instance.entities.appleTree);

    /// <summary>Remembers that an apple tree was cut down. Does nothing until the tutorial about cutting trees ends, which suggests a new one itself.</summary>
    void OnChop(ChopTreeTool.Chop chop) => _isGone |= IsAppleTree(chop.Entity) && Tutorial.InstanceReadonly.IsFinished(TutorialId.TreeChop);

    void OnSpawn(ShopScreen.Spawn spawn) => _isGone &= !IsAppleTree(spawn.Entity);
}

/// <summary>Suggests buying the large feed mill, which makes the feed for llamas.</summary>
public sealed class TipBuildLamasMill(TipData data) : Tip(data)
{
    public override bool IsActual => base.IsActual && !HasMill;

    public override bool CanShow => LamaFarm is { IsBuilt: true, Recipes.IsEmpty: true } && !HasMill;

    static bool HasMill => GameScenePlayerMap.Get()?.GetEntity(GlobalConfigs.Instance.entities.bigFeedMill.itemId) != null;

    static AnimalsEntityBehaviour? LamaFarm => GameScenePlayerMap.Get()?.GetEntity(GlobalConfigs.Instance.entities.lamaFarm.itemId) as AnimalsEntityBehaviour;

    public override Task Show() => ShowCharacter(TipTexts.BuildLamasMill, LamaFarm!.Object, Pivot.middleBottom - new Vector2(0, .1f));
}
