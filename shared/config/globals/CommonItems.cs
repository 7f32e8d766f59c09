/*
 * Gives code a typed reference to particular items, set by the configuration. The ruby and the
 * golden feed are SpecialItemData, unlike the others.
 */
namespace Corvane;

/// <summary>The items that code refers to directly.</summary>
public class CommonItems
{
    public ItemData feed = null!;
    public ItemData wheat = null!;
    public ItemData milk = null!;
    public ItemData corn = null!;
    public ItemData egg = null!;
    public ItemData bread = null!;
    public ItemData grass = null!;
    public ItemData organic = null!;
    public SpecialItemData ruby = null!;
    public SpecialItemData goldenFeed = null!;
}
