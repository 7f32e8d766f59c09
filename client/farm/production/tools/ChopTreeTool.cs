using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>Removes a withered tree from the farm.</summary>
public sealed class ChopTreeTool(ProductionToolData toolData, TreeEntityBehaviour tree) : OperationTool(toolData)
{
    static readonly Lkey MakeRoom = "Makes room for something new";

    /// <summary>An event that is raised when a tree has been removed. The entity is already destroyed.</summary>
    public readonly record struct Chop(TreeEntityBehaviour Entity) : EventManager.IEvent;

    public override LString Hint => MakeRoom;

    public override bool Suits(ProductionEntityBehaviour entity) => entity == tree && tree.Recipes is { IsDecayed: true };

    /// <returns>Always false, even if the tree was removed, so the picture of the tool never swings.</returns>
    public override async Task<bool> Apply(ProductionEntityBehaviour entity, int slotId)
    {
        if (!Suits(entity))
            return false;
        var (id, map) = (tree.SceneId, GameScenePlayerMap.Get(tree.Scene)!);
        tree.DestroyObject();
        SoundConfig.C.treeRemove.PlayOnceInUI();
        try
        {
            await new Recipes.ChopTree { building = id };
        }
        catch when (!map.IsDestroyed)
        {
            // The request failed, so the profile still contains the tree.
            await map.Create(id);
            throw;
        }
        EventManager.Instance.Dispatch(new Chop(tree));
        return false;
    }
}
