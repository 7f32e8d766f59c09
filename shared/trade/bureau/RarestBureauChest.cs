using Corvane.Modules;

namespace Corvane;

/// <summary>Finds the chest with the rarest decorations that the player can buy in the architecture bureau.</summary>
/// <remarks>The chest is cached until the player's means change, because the bureau's sign is updated often.</remarks>
public sealed class RarestBureauChest
{
    Means _means;
    SurpriseDecorChest? _chest;

    /// <summary>The values on which the chest depends. Chests cost compasses, and their decorations require a level and a district.</summary>
    readonly record struct Means(int SilverCompasses, int GoldCompasses, int Level, int LastDistrict);

    /// <summary>Returns the chest, or null if the player can't buy any.</summary>
    public SurpriseDecorChest? Find()
    {
        var means = GetMeans();
        if (means != _means)
        {
            _chest = ArchitectureBureauData.Instance.chests.Where(CanBuy).MaxBy(chest => chest.RarityKeys.Max());
            _means = means;
        }
        return _chest;
    }

    static Means GetMeans()
    {
        var wallet = Inventory.InstanceReadonly;
        var bureau = ArchitectureBureauData.Instance;
        return new(wallet.Count(bureau.silverCompass), wallet.Count(bureau.goldCompass), wallet.level, PlayerCity.InstanceReadonly.lastDistrict);
    }

    static bool CanBuy(SurpriseDecorChest chest) => Inventory.InstanceReadonly.Enough(chest.cost) && chest.CanDropDecor;
}
