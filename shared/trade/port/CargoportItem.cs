namespace Corvane;

[SharedSerializable(SharedSerializableMode.Public)]
public struct CargoportItem
{
    public ItemStack item;

    /// <summary>Loaded, or for a reward: unloaded.</summary>
    public bool done;
}
