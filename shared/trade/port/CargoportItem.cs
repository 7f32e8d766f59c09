namespace Corvane;

[SharedSerializable(SharedSerializableMode.Public)]
public struct CargoportItem
{
    public ItemStack item;

    /// <summary>Whether the required item has been loaded, or the award has been unloaded.</summary>
    public bool done;
}
