
namespace Corvane.Gui.Spending;

/// <summary>Something that is needed, and can be bought as far as it is missing.</summary>
public interface INeedItemResource
{
    /// <summary>All that is needed.</summary>
    ItemStack Stack { get; }

    ItemStack MissingStack { get; }

    int Missing { get; }

    /// <summary>A purchase was sent: nothing is missing any more, also before the wallet knows.</summary>
    bool Bought { get; set; }

    /// <summary>Buys what is missing for cash. The caller has made sure that there is enough of it.</summary>
    Task Buy(LocationType? location);

    /// <summary>Of what is missing.</summary>
    int GetCashCost();
}
