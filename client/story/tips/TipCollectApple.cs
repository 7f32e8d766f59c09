using Corvane.Farm;
using Corvane.Gui.Farm;

namespace Corvane.Story;

/// <summary>Suggests picking ripe apples, until the player has finished the tutorial about picking them.</summary>
public sealed class TipCollectApple(TipData data) : Tip(data)
{
    /// <summary>Whether the player has harvested an apple tree since the tip appeared.</summary>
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
