namespace Corvane;

/// <summary>Asks other promotions to be in a certain state.</summary>
public class PromoStateRequirement
{
    public PromoData[] promos = [];

    public bool Check => promos.Length == 0;
}
