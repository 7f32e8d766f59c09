using Corvane.Farm;
using Corvane.Gui.Farm;

namespace Corvane.Story;

/// <summary>Suggests buying an apple tree if the farm has none, but not before the end of the tutorial about citizens and fields.</summary>
public sealed class TipBuildAppleTree(TipData data) : TipBuildBuilding(data, GlobalConfigs.Instance.entities.appleTree, TipTexts.BuildAppleTree)
{
    public override bool CanShow => Tutorial.InstanceReadonly.IsFinished(TutorialId.PopulationAndField) && base.CanShow;
}

/// <summary>Suggests planting a new apple tree after the player has cut one down.</summary>
public sealed class TipRebuildAppleTree : Tip
{
    readonly Action _unsubscribe;

    /// <summary>Whether the player has cut down an apple tree and hasn't bought another one since.</summary>
    bool _isMissing;

    public TipRebuildAppleTree(TipData data) : base(data)
    {
        _unsubscribe = EventManager.Instance.AddHandler<ChopTreeTool.Chop>(OnChop);
        _unsubscribe += EventManager.Instance.AddHandler<ShopScreen.Spawn>(OnSpawn);
    }

    public override bool CanShow => _isMissing;

    public override Task Show() => ShowAtCrossroad(TipTexts.RebuildAppleTree);

    public override void Dispose() => _unsubscribe();

    static bool IsAppleTree(PlayerEntityBehaviour entity) => entity.Data.Equals(GlobalConfigs.Instance.entities.appleTree);

    // The tutorial about cutting down trees suggests a new one itself, so trees count only after its end.
    void OnChop(ChopTreeTool.Chop chop) => _isMissing |= IsAppleTree(chop.Entity) && Tutorial.InstanceReadonly.IsFinished(TutorialId.TreeChop);

    void OnSpawn(ShopScreen.Spawn spawn) => _isMissing &= !IsAppleTree(spawn.Entity);
}

/// <summary>Suggests picking ripe apples, until the player has finished the tutorial about picking them.</summary>
public sealed class TipCollectApple(TipData data) : Tip(data)
{
    bool _isCollected;

    public override bool IsActual => base.IsActual && !Tutorial.InstanceReadonly.IsFinished(TutorialId.TreeCollect);

    public override bool CanShow => FindRipeTree() != null;

    // One harvested tree is enough, even if others are still ripe.
    public override bool CanHide => _isCollected;

    static BuildingData AppleTree => GlobalConfigs.Instance.entities.appleTree;

    public override Task Show()
    {
        _isCollected = false;
        EventManager.Instance.AddHandler<CollectItemProductionTool.Collect>(OnCollect);
        return ShowCharacter(TipTexts.CollectApple, FindRipeTree()!.Object, Pivot.middleBottom - new Vector2(.1f, .5f));
    }

    public override void Hide(bool complete)
    {
        EventManager.Instance.RemoveHandler<CollectItemProductionTool.Collect>(OnCollect);
        base.Hide(complete);
    }

    static ProductionEntityBehaviour? FindRipeTree() => GameScenePlayerMap.Get()?.GetEntities(AppleTree.itemId)
        .OfType<ProductionEntityBehaviour>().FirstOrDefault(tree => tree.Recipes is { Finished: true });

    void OnCollect(CollectItemProductionTool.Collect collected) => _isCollected |= collected.Entity.Data.Equals(AppleTree);
}
