using System.Numerics;

namespace Corvane;

/// <summary>The tips that characters in the world give the player.</summary>
public class TipsData : GameItemSingleton<TipsData>
{
    /// <summary>The time between two tips, in seconds.</summary>
    public float showDelay = 15;

    /// <summary>The position of the crossroad where characters give some of their tips, in cells.</summary>
    public Vector2 crossroadPosition = new(-1.75f, 17.41f);

    /// <summary>The rewards that the player receives for reading a tip.</summary>
    public ItemStack[] rewards = [];

    /// <summary>The settings of all tips, the most important ones first.</summary>
    public TipData[] tips = [];

    public TipData? GetTipData(TipId id) => Array.Find(tips, tip => tip.id == id);
}
