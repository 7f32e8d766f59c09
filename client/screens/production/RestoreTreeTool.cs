/*
 * Offers the restoring of a decayed tree as a tool. Suits picks out the trees it works on,
 * Obstacle compares the wallet with the whole restorePrice, and Apply sends the request for the
 * entity. Apply repeats neither check, so a caller has to ask both first.
 */
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Brings a withered tree back to life.</summary>
public sealed class RestoreTreeTool(TreeRecipesData tree) : IFarmProductionTool
{
    static readonly Lkey Restore = "Makes the tree bear again";
    static readonly Lkey NotEnough = "There is not enough compost";

    static Inventory Wallet => Inventory.InstanceReadonly;

    public string Icon => tree.restoreTool!.icon.guid;
    public LString Name => tree.restoreTool!.caption;
    public LString Hint => Restore;
    /// <summary>
    /// Counts only the first stack of the price, so restorePrice must not be empty, while Obstacle
    /// looks at all of it.
    /// </summary>
    public int? Count => Wallet.Count(tree.restorePrice[0]);
    public int RequiredLevel => tree.restoreTool!.GetRequirement().Satisfied() ? 0 : tree.restoreTool.level;

    public bool Suits(ProductionEntityBehaviour entity) => entity.Host is RecipeHostTree { IsDecayed: true };

    public LString? Obstacle(ProductionEntityBehaviour entity) => Wallet.Enough(tree.restorePrice) ? null : NotEnough;

    public void Apply(ProductionEntityBehaviour entity)
    {
        new Recipes.RestoreTree { building = entity.SceneId }.Run();
        SoundConfig.C.sow.PlayOnceInUI();
    }
}
