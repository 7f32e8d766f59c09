/*
 * Turns a speed-up price into a tool for crops: the first stack supplies icon, name and count,
 * while Apply hands the whole price to the entity.
 */
using Corvane.Farm;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Farm;

/// <summary>Shortens the growth of a crop. The player pays with items such as compost.</summary>
public sealed class SpeedupProductionTool(ItemStack[] speedupCost, Duration duration) : IFarmProductionTool
{
    static readonly Lkey<LString> SpeedupDescription = "Lets a crop ripen [0] earlier";

    public string Icon => speedupCost[0].GetIcon();
    public LString Name => speedupCost[0].GetName();
    public LString Hint => SpeedupDescription[(LString)duration.GetFormatter().Countdown];
    public int? Count => Inventory.InstanceReadonly.Count(speedupCost[0]);
    public bool CanUse => true;

    /// <summary>
    /// The cast yields null for any other kind of recipe host, so CanSpeedup also has to decide
    /// about null.
    /// </summary>
    public bool Suits(ProductionEntityBehaviour entity) => ProductionEntityBehaviour.CanSpeedup(entity.Recipes as RecipeHostSingle);

    public async Task<bool> Apply(ProductionEntityBehaviour entity, int slotId)
    {
        // The waste effect below plays only after a true result.
        bool isPaid = await entity.TrySpeedupSingle(speedupCost);
        if (!isPaid)
            return false;
        DropSystem.Waste(speedupCost, entity.Object.WorldPosition);
        return true;
    }
}
