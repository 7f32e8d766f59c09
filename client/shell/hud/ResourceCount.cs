namespace Corvane.Gui.Shell;

/// <summary>A counter for any kind of item or currency.</summary>
public class ResourceCount(ItemStack resource, float width) : InventoryCountWidget(resource.GetIcon(), width)
{
    protected override ItemStack TargetStack => resource;

    /// <summary>The amount without flying rewards. It would be negative if the player had already spent them.</summary>
    protected override int Amount => Math.Max(0, FakeInventory.Item(resource));
}
