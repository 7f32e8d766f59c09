using System.Numerics;

namespace Corvane;

/// <summary>The hints that characters give on the farm.</summary>
public class TipsData : GameItemSingleton<TipsData>
{
    /// <summary>Seconds between two hints.</summary>
    public float showDelay = 15;

    /// <summary>Where somebody stands whose hint is about nothing on the farm.</summary>
    public Vector2 crossroadPosition = new(-1.75f, 17.41f);

    /// <summary>For each hint that the player has followed.</summary>
    public ItemStack[] rewards = [];

    /// <summary>The most important first.</summary>
    public TipData[] tips = [];

    public TipData? GetTipData(TipId id) => Array.Find(tips, tip => tip.id == id);
}
