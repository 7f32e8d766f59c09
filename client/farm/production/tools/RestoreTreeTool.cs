/*
 * Offers the revival of one particular tree as a tool that is paid for with the tree's own restore
 * price. Suits ties the tool to that tree while it is decayed, and Apply tests this again before
 * it sends the request.
 */
using Corvane.Farm;
using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>Revives a withered tree, so that it bears fruit again.</summary>
public sealed class RestoreTreeTool(ProductionToolData toolData, TreeEntityBehaviour tree) : OperationTool(toolData)
{
    static readonly Lkey Restore = "Makes the tree bear fruit again";

    public override ItemStack[] Cost => tree.Recipes!.data.restorePrice;

    public override LString Hint => Restore;
    /// <summary>
    /// Counts only the first stack of the price, which therefore needs at least one.
    /// </summary>
    public override int? Count => Inventory.InstanceReadonly.Count(Cost[0]);

    public override bool Suits(ProductionEntityBehaviour entity) => entity == tree && tree.Recipes is { IsDecayed: true };

    public override async Task<bool> Apply(ProductionEntityBehaviour entity, int slotId)
    {
        // If Suits fails, the short circuit prevents both the request and its payment.
        bool isRestored = Suits(entity) && await UserGlobal.SendRequestIfEnough(Cost, new Recipes.RestoreTree { building = tree.SceneId }, LocationType.Recipe);
        if (!isRestored)
            return false;
        SoundConfig.C.treeRecover.PlayOnceInUI();
        DropSystem.Waste(Cost, tree.Object.WorldPosition);
        return true;
    }
}
